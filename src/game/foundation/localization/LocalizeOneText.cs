namespace localization;

/// <summary>Writes a text on a label once, when it starts.</summary>
public sealed class LocalizeOneText(LocalizeString nameIcon, Label nameIconText) : Component
{
    protected override void OnStart() => nameIconText.Text = nameIcon;
}
