using core;

namespace userInterface;

/// <summary>What a button sounds like when it is clicked.</summary>
public enum ButtonSound { None, Success, Error, Open, Close, OpenInventory, CloseInventory }

/// <summary>Whoever has the sounds of the game.</summary>
public interface IButtonSounds
{
    void Play(ButtonSound sound);
}

public static class ButtonSounds
{
    /// <summary>Lets a click be heard, as soon as the game has its sounds.</summary>
    public static void Play(this ButtonSound sound)
    {
        if (SystemLocator.IsReady) SystemLocator.Get<IButtonSounds>()?.Play(sound);
    }
}
