namespace actor;

/// <summary>Finds what is wrong in the table of people, all of it at once, by person and field.</summary>
internal sealed class PeopleCheck(PeopleTable table, PartBox parts)
{
    private readonly List<string> _mistakes = [];

    public IReadOnlyList<string> Mistakes()
    {
        foreach ((string name, string[] shades) in table.Colours) Expect(shades.Length == 4, $"colours.{name}", "needs four shades: base, shade, light, outline");
        CheckColours("defaults", table.Defaults);
        foreach ((string body, Dictionary<Expression, string[]> faces) in table.Faces) CheckFaces($"faces.{body}", faces);
        foreach (Person person in table.Everybody()) CheckPerson(person);
        foreach (Costume costume in table.Costumes) CheckCostume(costume);
        CheckPoses("poses", table.Poses);
        CheckPoses("posesChild", table.PosesChild);
        return _mistakes;
    }

    private void CheckPerson(Person person)
    {
        string id = person.Id, x = person.Body;
        Expect(table.Everybody().Count(other => other.Id == id) == 1, id, "this id is there more than once");
        Expect(table.Faces.ContainsKey(x) && table.HeadPlace.ContainsKey(x) && table.IconPlace.ContainsKey(x), $"{id}.body", $"there is no body '{x}'");
        ExpectPart($"{id}.hair", $"{x}-hair-{person.Hair}-front", "head");
        foreach (string piece in person.Wear) ExpectPart($"{id}.wear", $"{x}-{piece}", "body", "world");
        foreach (string extra in person.Extras) ExpectPart($"{id}.extras", extra, "head", "world");
        foreach ((string usual, string own) in person.Swap)
        {
            ExpectPart($"{id}.swap", usual, "head");
            ExpectPart($"{id}.swap.{usual}", own, "head");
        }
        CheckColours($"{id}.colours", person.Colours);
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
            Expect(table.Defaults.ContainsKey(word), $"{where}.{word}", "no part has this colour word");
            Expect(table.Colours.ContainsKey(colour), $"{where}.{word}", $"there is no colour '{colour}'");
        }
    }

    private void CheckPoses(string where, Dictionary<Pose, Dictionary<BodyPart, float[]>> poses)
    {
        foreach (Pose pose in Enum.GetValues<Pose>())
        {
            foreach (BodyPart part in Enum.GetValues<BodyPart>())
            {
                bool isThere = poses.TryGetValue(pose, out Dictionary<BodyPart, float[]>? places) && places.TryGetValue(part, out float[]? place) && place.Length == 3;
                Expect(isThere, $"{where}.{pose}.{part}", "needs three numbers: x, y, angle");
            }
        }
    }

    private void ExpectPart(string where, string name, params ReadOnlySpan<string> rooms) =>
        Expect(parts.Has(name, rooms), where, $"there is no part '{name}'");

    private void Expect(bool isRight, string where, string mistake)
    {
        if (!isRight) _mistakes.Add($"{where}: {mistake}");
    }
}
