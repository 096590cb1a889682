namespace localization;

/// <summary>Tells a text to whoever shows it, and again when the player changes the language.</summary>
public sealed class LocalizeStringEvent(LocalizeString localizeText, Action<string> localizeChange) : Component
{
    protected override void OnEnable()
    {
        Tell(Localization.CurrentLocale);
        Localization.LocaleChanged += Tell;
    }

    protected override void OnDisable() => Localization.LocaleChanged -= Tell;

    private void Tell(Locale locale) => localizeChange(localizeText);
}

/// <summary>Writes a text on a label once, when it starts.</summary>
public sealed class LocalizeOneText(LocalizeString nameIcon, Label nameIconText) : Component
{
    protected override void OnStart() => nameIconText.Text = nameIcon;
}
