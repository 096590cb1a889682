namespace actor;

/// <summary>Validates all tables of people and their parts. Reports all mistakes at once, with file, person and field.</summary>
internal sealed class PeopleTableValidator(PeopleTable table, PartBox parts)
{
    private readonly List<string> _mistakes = [];
    private string _file = "people.json";

    public IReadOnlyList<string> Mistakes()
    {
        foreach ((string name, string[] shades) in table.Colours)
        {
            Expect(shades.Length == 4, $"colours.{name}", "needs four shades: base, shade, light, outline");
        }
        CheckColours("defaults", table.Defaults);
        foreach ((string body, Dictionary<Expression, string[]> faces) in table.Faces) CheckFaces($"faces.{body}", faces);
        foreach (Person person in table.Everybody())
        {
            Expect(table.Everybody().Count(other => other.Id == person.Id) == 1, person.Id, "several people have this id");
            CheckPerson(person);
        }
        foreach (Costume costume in table.Costumes) CheckCostume(costume);
        _file = "looks.json";
        CheckLooks(table.Looks);
        return [.. _mistakes, .. new MoveTableValidator(table, parts).Mistakes(), .. parts.Mistakes()];
    }

    private void CheckLooks(LookTable looks)
    {
        foreach ((string id, string name, Look look) in looks.All)
        {
            if (table.Find(id) is { } person) CheckLook($"{id}.{name}", person.Body, look);
            else Expect(false, $"looks.{id}", "there is no person with this id");
        }
        foreach ((string place, Dictionary<string, string> there) in looks.Places)
        {
            foreach ((string id, string name) in there)
            {
                Expect(looks.All.Any(look => look.Person == id && look.Name == name), $"places.{place}.{id}", $"there is no look '{name}'");
            }
        }
    }

    private void CheckPerson(Person person)
    {
        string where = person.Id, x = person.Body;
        bool isKnown = table.Faces.ContainsKey(x) && table.HeadPlace.ContainsKey(x) && table.IconPlace.ContainsKey(x);
        Expect(isKnown, $"{where}.body", $"there is no body '{x}'");
        foreach ((string usual, string own) in person.Swap)
        {
            ExpectPart($"{where}.swap", usual, "head");
            ExpectPart($"{where}.swap.{usual}", own, "head");
        }
        CheckLook(where, x, new Look { Hair = person.Hair, Wear = person.Wear, Extras = person.Extras, Colours = person.Colours });
    }

    private void CheckLook(string where, string body, Look look)
    {
        if (look.Hair is { } hair) ExpectPart($"{where}.hair", $"{body}-hair-{hair}-front", "head");
        foreach (string piece in look.Wear ?? []) ExpectPart($"{where}.wear", $"{body}-{piece}", "body", "world");
        foreach (string extra in look.Extras ?? []) ExpectPart($"{where}.extras", extra, "head", "world");
        CheckColours($"{where}.colours", look.Colours);
    }

    private void CheckCostume(Costume costume)
    {
        string where = $"costume {costume.Id}";
        if (costume.Worn == CostumeLayer.Hair) ExpectPart($"{where}: part", $"w-{costume.Part}-front", "head");
        else ExpectPart($"{where}: part", $"w-{costume.Part}", "body");
        Expect(costume.View.Length == 3, $"{where}: view", "needs three numbers: x, y, side");
        CheckColours($"{where}: colours", costume.Colours);
    }

    private void CheckFaces(string where, Dictionary<Expression, string[]> faces)
    {
        foreach (Expression face in Enum.GetValues<Expression>()) Expect(faces.ContainsKey(face), where, $"{face} is missing");
        foreach ((Expression face, string[] names) in faces)
        {
            foreach (string name in names) ExpectPart($"{where}.{face}", name, "head");
        }
    }

    private void CheckColours(string where, Dictionary<string, string> colours)
    {
        foreach ((string word, string colour) in colours)
        {
            Expect(table.Defaults.ContainsKey(word), $"{where}.{word}", "there is no such colour placeholder");
            Expect(table.Colours.ContainsKey(colour), $"{where}.{word}", $"there is no colour '{colour}'");
        }
    }

    private void ExpectPart(string where, string name, params ReadOnlySpan<string> rooms) =>
        Expect(parts.Has(name, rooms), where, $"there is no part '{name}'");

    private void Expect(bool isRight, string where, string mistake)
    {
        if (!isRight) _mistakes.Add($"{_file}, {where}: {mistake}");
    }
}
