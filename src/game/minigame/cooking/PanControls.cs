using System.Numerics;
using item;
using userInterface;

namespace minigame;

/// <summary>A pan with its controls: the board above it, the button that drops ingredients, and the grades.</summary>
internal sealed class PanControls
{
    private const float ButtonY = 796;

    // Distance from the board down to the grade.
    private const float GradeGap = 80;

    private readonly IReadOnlyList<UIPicture> _ingredientIcons;
    private readonly Dictionary<Grade, Notif> _gradeNotifs;

    public PanControls(UITheme theme, CookingData data, Main pan, IReadOnlyList<ItemData> ingredients, PanLayout layout)
    {
        PictureStore pictures = theme.Stage.Pictures;
        Pan = pan;
        _ingredientIcons = [.. ingredients.Select(static ingredient => (UIPicture)ingredient.icon)];
        Picture?[] cutIngredients = [.. ingredients.Select(static ingredient => ingredient.inPan)];
        PanView = new PanView(pictures, cutIngredients, layout.PanPosition, layout.PanScale, layout.IsMirrored);
        Board = new TimingBoard(pictures, pan, _ingredientIcons, layout.BoardPosition, layout.BoardScale);
        _gradeNotifs = Enum.GetValues<Grade>().ToDictionary(static grade => grade, CreateNotif);
        string keyName = layout.Key == Key.Space ? data.space : $"{layout.Key}";
        Button = new DropButton(theme, data.drop, keyName, onDrop: pan.Drop)
        {
            Name = layout.Name,
            X = layout.ButtonX,
            Y = ButtonY,
            Shortcut = layout.Key,
            Sound = ButtonSound.None,
        };

        Notif CreateNotif(Grade grade)
        {
            Picture? background = grade == Grade.Perfect ? pictures.Get("minigames/cooking/stars") : null;
            return new Notif(theme, data.grades[grade], style: $"grade{grade}", background);
        }
    }

    /// <summary>Rules and state of the pan.</summary>
    public Main Pan { get; }
    public PanView PanView { get; }
    public TimingBoard Board { get; }
    public DropButton Button { get; }
    public IReadOnlyCollection<Notif> GradeNotifs => _gradeNotifs.Values;

    /// <summary>
    /// Shows the grade of a drop, and the ingredient flying into the pan or past it. After a forgiven miss, nothing flies.
    /// </summary>
    public void ShowGrade(Grade grade)
    {
        int index = Pan.CurrentIndex;
        UIPicture icon = _ingredientIcons[index];
        Vector2 position = Board.IngredientPosition;
        _gradeNotifs[grade].Show(new Vector2(position.X, Board.Bottom + GradeGap));
        if (grade == Grade.Fail) PanView.ThrowPast(icon, position);
        else if (grade != Grade.Forgiven) PanView.ThrowIn(icon, index, position, Pan.FillLevel);
    }

    /// <summary>Stops the pan when the dish has been spoiled, in this pan or another one.</summary>
    public void Stop()
    {
        Pan.Stop();
        Button.IsVisible = false;
    }
}
