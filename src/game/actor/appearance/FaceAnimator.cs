namespace actor;

/// <summary>Animates a face: it blinks, and its mouth moves while the character speaks.</summary>
internal sealed class FaceAnimator(Stage stage)
{
    private const float MinSecondsBetweenBlinks = 3, MaxSecondsBetweenBlinks = 6;
    private const float BlinkSeconds = 0.12f;
    private const float MouthSeconds = 0.12f;

    // Longest pause between two letters during which the mouth keeps moving.
    private const float MaxPauseSeconds = 0.2f;

    private double _nextBlinkTime = stage.Now + stage.CosmeticRandom.Range(0, MaxSecondsBetweenBlinks);
    private double _lastSpeakTime = double.NegativeInfinity;

    /// <summary>Called for each new letter of the character's text.</summary>
    public void Speak() => _lastSpeakTime = stage.Now;

    /// <summary>Returns the current frame for this face. The mouth moves only in neutral and sleeping faces.</summary>
    public Face Animate(Face face)
    {
        bool isSpeaking = stage.Now - _lastSpeakTime < MaxPauseSeconds;
        bool isMouthOpen = (long)(stage.Now / MouthSeconds) % 2 == 0;
        if (isSpeaking && face == Face.Normal) return isMouthOpen ? Face.Bicara : Face.Normal;
        if (isSpeaking && face == Face.Tidur) return isMouthOpen ? Face.Tidur : Face.Kedip; // the character talks in his sleep
        if (face != Face.Normal) return face;

        if (stage.Now > _nextBlinkTime + BlinkSeconds)
        {
            _nextBlinkTime = stage.Now + stage.CosmeticRandom.Range(MinSecondsBetweenBlinks, MaxSecondsBetweenBlinks);
        }
        return stage.Now > _nextBlinkTime ? Face.Kedip : Face.Normal;
    }
}
