using core;

namespace userInterface;

/// <summary>Sound of a button when it is clicked.</summary>
public enum ButtonSound { None, Success, Error, Open, Close, OpenInventory, CloseInventory }

/// <summary>Service that plays the sounds of buttons.</summary>
public interface IButtonSounds
{
    void Play(ButtonSound sound);
}

public static class ButtonSounds
{
    /// <summary>Plays the sound. Does nothing until the game's services have started.</summary>
    public static void Play(this ButtonSound sound)
    {
        if (SystemLocator.IsReady) SystemLocator.Get<IButtonSounds>()?.Play(sound);
    }
}
