namespace localization;

/// <summary>Passes a text to a callback, and again whenever the player changes the language. Not used by the game.</summary>
public sealed class LocalizeStringEvent(LocalizeString localizeText, Action<string> localizeChange) : Component
{
    protected override void OnEnable()
    {
        PassText(Localization.CurrentLocale);
        Localization.LocaleChanged += PassText;
    }

    protected override void OnDisable() => Localization.LocaleChanged -= PassText;

    private void PassText(Locale locale) => localizeChange(localizeText);
}

/// <summary>Sets the text of a label once, at the start. Not used by the game.</summary>
public sealed class LocalizeOneText(LocalizeString nameIcon, Label nameIconText) : Component
{
    protected override void OnStart() => nameIconText.Text = nameIcon;
}
