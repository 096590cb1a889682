using actor;

namespace pictures;

/// <summary>
/// All people as they appear in the world: standing, walking, idle, in the rain, sitting and sleeping, and in all their looks.
/// </summary>
internal sealed class CrowdPages(PersonPictures personPictures)
{
    // Speed of those who walk.
    private const float UnitsPerSecond = 2.4f;

    // As many as fit on a page.
    private const int MaxLooks = 39;

    public IEnumerable<ScreenshotPage> All =>
    [
        Page("crowd", PersonIds, static (figure, i) => figure.WalkSpeed = i % 3 == 1 ? UnitsPerSecond : 0),
        Page("pastimes", PersonIds, (figure, _) => figure.Clip = personPictures.Table.Moves.Own[figure.Person.Id]),
        Page("umbrellas", PersonIds, static (figure, i) =>
        {
            figure.IsInRain = true;
            figure.WalkSpeed = i % 2 == 1 ? UnitsPerSecond : 0;
        }),
        Page("postures", PersonIds, static (figure, i) => figure.Posture = (Posture)(1 + i % 4)),
        Page("looks", Looks.Take(MaxLooks), static (_, _) => { }),
        Page("more-looks", Looks.Skip(MaxLooks), static (_, _) => { }),
    ];

    private IEnumerable<string> PersonIds =>
        from person in personPictures.Table.People.Concat(personPictures.Table.PortraitOnly) where !person.IsGoose select person.Id;

    private IEnumerable<string> Looks => from look in personPictures.Table.Looks.All select LookTable.KeyOf(look.Person, look.Name);

    private ScreenshotPage Page(string name, IEnumerable<string> looks, Action<PersonFigure, int> arrange) =>
        new(name, scene => scene.Add(name).Add(new CrowdPage(personPictures, [.. looks], arrange)), Seconds: 2.5f);
}
