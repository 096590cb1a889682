namespace actor;

/// <summary>Animates a face: it blinks, and its mouth moves while the character speaks.</summary>
internal sealed class FaceAnimator(Stage stage)
{
    private const float ShortestLook = 3, LongestLook = 6;
    private const float BlinkSeconds = 0.12f;
    private const float MouthSeconds = 0.12f;

    // Longest pause between two letters during which the mouth keeps moving.
    private const float BreakSeconds = 0.2f;

    private double _nextBlink = stage.Now + stage.CosmeticRandom.Range(0, LongestLook);
    private double _lastLetter = double.NegativeInfinity;

    /// <summary>Called for each new letter of the character's text.</summary>
    public void Speak() => _lastLetter = stage.Now;

    /// <summary>Returns the current frame for this face. The mouth moves only in neutral and sleeping faces.</summary>
    public Face Enliven(Face face)
    {
        bool speaks = stage.Now - _lastLetter < BreakSeconds, isMouthOpen = (long)(stage.Now / MouthSeconds) % 2 == 0;
        if (speaks && face == Face.Normal) return isMouthOpen ? Face.Bicara : Face.Normal;
        if (speaks && face == Face.Tidur) return isMouthOpen ? Face.Tidur : Face.Kedip; // the character talks in his sleep
        if (face != Face.Normal) return face;

        if (stage.Now > _nextBlink + BlinkSeconds) _nextBlink = stage.Now + stage.CosmeticRandom.Range(ShortestLook, LongestLook);
        return stage.Now > _nextBlink ? Face.Kedip : Face.Normal;
    }
}
