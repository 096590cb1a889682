using actor;
using dialog;
using environment;
using rules;

namespace cutscene;

/// <summary>Reads the settings above a cutscene: when it plays, which spots it has, and what it unlocks.</summary>
internal static class CutsceneHeaderReader
{
    private const string WaitsForCall = "when called", EveryTime = "every time", CanWait = "can wait";
    private const string In = "in ", SpotsIn = "spots in ", After = "after ", Unlocks = "unlocks ";

    /// <summary>Reads a setting. Returns false if the line is the first step of the cutscene.</summary>
    public static bool Read(ScriptLine line, CutsceneScript scene, ContentScript script)
    {
        if (line.Text == WaitsForCall) scene.WaitsForCall = true;
        else if (line.Text == EveryTime) scene.ComesEveryTime = true;
        else if (line.Text == CanWait) scene.CanWait = true;
        else if (Behind(line, In) is { } places)
        {
            foreach (string place in places.Split(" or "))
            {
                script.Attempt(line.Number, () => scene.Places.Add(script.Names.Get<SceneData>(place)));
            }
        }
        else if (Behind(line, SpotsIn) is { } setting)
        {
            SceneData? place = null;
            script.Attempt(line.Number, () => place = script.Names.Get<SceneData>(setting));
            if (place is not null) CutsceneSpotReader.Read(line, place, scene, script);
        }
        else if (Behind(line, After) is not null) script.Attempt(line.Number, () => scene.Rules.Add(script.Names.Get<Rule>(line.Text)));
        else if (Behind(line, Unlocks) is { } names)
        {
            foreach (string name in names.Split(',', StringSplitOptions.TrimEntries))
            {
                script.Attempt(line.Number, () => Unlock(name, scene, script.Names));
            }
        }
        else return DialogPart.ReadRules(line, scene.Rules, script);
        return true;
    }

    private static string? Behind(ScriptLine line, string word) =>
        line.Text.StartsWith(word, StringComparison.Ordinal) ? line.Text[word.Length..] : null;

    private static void Unlock(string name, CutsceneScript scene, ContentNames names)
    {
        if (names.Find<ActorData>(name) is { } person) scene.UnlockedActors.Add(person);
        else if (names.Find<SceneData>(name) is { } place) scene.UnlockedPlaces.Add(place);
        else throw new FormatException($"\"{name}\" is neither a person nor a place");
    }
}
