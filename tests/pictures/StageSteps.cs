namespace pictures;

/// <summary>Lets the game run while a page is prepared, frame by frame.</summary>
internal static class StageSteps
{
    public const float FrameSeconds = 1 / 60f;

    extension(Stage stage)
    {
        public void StepFrames(int count = 1)
        {
            for (int i = 0; i < count; i++) stage.Step(FrameSeconds);
        }

        public void StepSeconds(float seconds)
        {
            for (float secondsLeft = seconds; secondsLeft > 0; secondsLeft -= FrameSeconds) stage.Step(FrameSeconds);
        }

        /// <summary>
        /// Runs the action of a button. The pointer stays where it is, or the picture would show the button as pointed at.
        /// </summary>
        public void Press(string button) => ((Button)stage.Canvases.Find(button)!).Clicked!();

        public void PressKey(Key key)
        {
            stage.Input.KeyDown(key);
            stage.StepFrames();
            stage.Input.KeyUp(key);
            stage.StepFrames();
        }
    }
}
