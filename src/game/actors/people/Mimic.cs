namespace actor;

/// <summary>Makes a face live: it blinks, and its mouth opens and shuts while somebody speaks.</summary>
internal sealed class Mimic(Stage stage)
{
    private const float ShortestLook = 3, LongestLook = 6;
    private const float BlinkSeconds = 0.12f;
    private const float MouthSeconds = 0.12f;

    // Between two letters or two sentences he goes on.
    private const float BreakSeconds = 0.2f;

    private double _blink = stage.Now + stage.Whims.Range(0, LongestLook);
    private double _letter = double.NegativeInfinity;

    /// <summary>Another letter of what he says has been written.</summary>
    public void Speak() => _letter = stage.Now;

    /// <summary>What his face shows now that would else show this. With a feeling in it his mouth is still.</summary>
    public Face Enliven(Face face)
    {
        bool speaks = stage.Now - _letter < BreakSeconds, isMouthOpen = (long)(stage.Now / MouthSeconds) % 2 == 0;
        if (speaks && face == Face.Normal) return isMouthOpen ? Face.Bicara : Face.Normal;
        if (speaks && face == Face.Tidur) return isMouthOpen ? Face.Tidur : Face.Kedip; // some talk in their sleep
        if (face != Face.Normal) return face;

        if (stage.Now > _blink + BlinkSeconds) _blink = stage.Now + stage.Whims.Range(ShortestLook, LongestLook);
        return stage.Now > _blink ? Face.Kedip : Face.Normal;
    }
}
