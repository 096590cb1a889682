using audio;
using core;

namespace userInterface;

/// <summary>Lets a click be heard, as soon as the game has its sounds.</summary>
public static class ButtonSounds
{
    public static void Play(this ButtonSound sound)
    {
        if (SystemLocator.IsReady) sound.ClipIn(GLOBAL.SoundLibrary).PlaySound();
    }

    private static Sound? ClipIn(this ButtonSound sound, SoundLibrary library) => sound switch
    {
        ButtonSound.Success => library.button,
        ButtonSound.Error => library.buttonError,
        ButtonSound.Open => library.openWindow,
        ButtonSound.Close => library.closeWindow,
        ButtonSound.OpenInventory => library.openInventory,
        ButtonSound.CloseInventory => library.closeInventory,
        _ => null,
    };
}
