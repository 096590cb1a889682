using userInterface;

namespace item;

/// <summary>Pop-up for received items. If there are several, a tap on one shows its description.</summary>
public sealed class PopUpGetItem : NotePopUp
{
    private const int MaxColumns = 5;

    private readonly UITheme _theme;
    private readonly Grid _tiles = new() { Columns = 1, Spacing = 16 };
    private readonly Label _description;
    private readonly Label _hint;
    private readonly Card _hintCard;

    public PopUpGetItem(UITheme theme) : base(theme, width: 912, spacing: 28)
    {
        _theme = theme;
        _description = new Label("", theme.Style("text")) { TextAlign = TextAlign.Center };
        _hint = new Label("", theme.Style("small")) { TextAlign = TextAlign.Center };
        _hintCard = new Card(theme) { Width = Length.Fill, Align = Anchor.Center, Children = [_hint] };
        MessageLabel.Style = theme.Style("name");
        var ok = new TextButton(theme, MenuTexts.Ok, isMain: true) { Name = "ok", Width = 344, Clicked = Hide, Shortcut = Key.Enter };
        AddBelowMessage(_tiles, _description, _hintCard, ok);
    }

    /// <summary>Shows one or more equal items.</summary>
    /// <param name="item">One of the items.</param>
    /// <param name="count">Number of items received.</param>
    /// <param name="close">Called when the pop-up has been closed.</param>
    /// <param name="hint">Text about the next step; may be empty.</param>
    public PopUpGetItem Set(IItem item, int count, Action? close = null, string hint = "")
    {
        ItemData data = item.Data;
        return Set(BagTexts.ItemReceived.GetText(data.Name), data.Description, close, hint,
            new GetItemView(_theme, data.icon, count, item.Quality));
    }

    /// <summary>Shows items of several kinds, each with its count.</summary>
    public PopUpGetItem Set(IEnumerable<(IItem item, int count)> items, Action? close = null, string hint = "") =>
        Set(BagTexts.ItemsReceived, "", close, hint, [.. items.Select(entry => NewTile(entry.item, entry.count))]);

    /// <summary>Shows a recipe that the player has learned.</summary>
    public PopUpGetItem Set(Recipe recipe, Action? close = null, string hint = "") =>
        Set(BagTexts.RecipeName.GetText(recipe.Name), recipe.Icon, close, hint);

    /// <summary>Shows something that isn't an inventory item.</summary>
    public PopUpGetItem Set(string name, Picture picture, Action? close = null, string hint = "") =>
        Set(BagTexts.ItemReceived.GetText(name), "", close, hint, new GetItemView(_theme, picture));

    private PopUpGetItem Set(string title, string description, Action? close, string hint, params GetItemView[] tiles)
    {
        OpenOrEnqueue(() =>
        {
            ShowText(title, description);
            _tiles.Columns = Math.Clamp(tiles.Length, 1, MaxColumns);
            _tiles.Children = tiles;
            _hint.Text = hint;
            _hintCard.IsVisible = hint.Length > 0;
        }, close);
        return this;
    }

    private GetItemView NewTile(IItem item, int count)
    {
        ItemData data = item.Data; // the item may have been eaten, and reused, before the tap
        return new GetItemView(_theme, data.icon, count, item.Quality)
        {
            Name = data.name, // of the widget; data.Name is shown to the player
            Clicked = () => ShowText(data.Name, data.Description),
        };
    }

    private void ShowText(string title, string description)
    {
        MessageLabel.Text = title;
        _description.Text = description;
        _description.IsVisible = description.Length > 0;
    }
}
