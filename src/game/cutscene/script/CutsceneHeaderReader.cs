/*
 * Sorts each line above the steps by its keyword and stores the result in the CutsceneScript. The
 * caller passes the lines in order and stops at the first one for which Read returns false, so
 * that line becomes the first step. Names are looked up inside script.Attempt, which ties a
 * failure to its line number.
 */
using actor;
using dialog;
using environment;
using rules;

namespace cutscene;

/// <summary>Reads the settings above a cutscene: when it plays, which spots it has, and what it unlocks.</summary>
internal static class CutsceneHeaderReader
{
    private const string WhenCalled = "when called", EveryTime = "every time", CanWait = "can wait";
    private const string In = "in ", SpotsIn = "spots in ", After = "after ", Unlocks = "unlocks ";

    /// <summary>Reads a setting. Returns false if the line is the first step of the cutscene.</summary>
    public static bool Read(ScriptLine line, CutsceneScript cutscene, ContentScript script)
    {
        if (!ReadSetting(line, cutscene, script)) return false;
        // Only a "spots in" line may have nested lines, since CutsceneSpotReader reads them as
        // spots.
        if (GetTextAfter(line, SpotsIn) is null) line.RejectLinesBelow(script);
        return true;
    }

    private static bool ReadSetting(ScriptLine line, CutsceneScript cutscene, ContentScript script)
    {
        if (line.Text == WhenCalled) cutscene.NeedsRegistration = true;
        else if (line.Text == EveryTime) cutscene.IsRepeatable = true;
        else if (line.Text == CanWait) cutscene.HasLowPriority = true;
        else if (GetTextAfter(line, In) is { } places)
        {
            // Each place has its own attempt, so one unknown name doesn't keep the others out.
            foreach (string place in places.Split(" or "))
            {
                script.Attempt(line.Number, () => cutscene.Places.Add(script.Names.Get<SceneData>(place)));
            }
        }
        else if (GetTextAfter(line, SpotsIn) is { } placeName)
        {
            SceneData? place = null;
            script.Attempt(line.Number, () => place = script.Names.Get<SceneData>(placeName));
            // An unknown place leaves null here, and the spots below it are skipped.
            if (place is not null) CutsceneSpotReader.Read(line, place, cutscene, script);
        }
        else if (GetTextAfter(line, After) is not null)
        {
            // The rule is looked up by the whole line, including "after ".
            script.Attempt(line.Number, () => cutscene.Rules.Add(script.Names.Get<Rule>(line.Text)));
        }
        else if (GetTextAfter(line, Unlocks) is { } names)
        {
            foreach (string name in names.Split(',', StringSplitOptions.TrimEntries))
            {
                script.Attempt(line.Number, () => Unlock(name, cutscene, script.Names));
            }
        }
        else return DialogPart.ReadRules(line, cutscene.Rules, script);
        // A line with a known keyword counts as a setting even if its content had a fault, so the
        // header goes on.
        return true;
    }

    private static string? GetTextAfter(ScriptLine line, string keyword) =>
        line.Text.StartsWith(keyword, StringComparison.Ordinal) ? line.Text[keyword.Length..] : null;

    /// <summary>
    /// Actors are searched first, so a name that fits both a person and a place unlocks the person.
    /// </summary>
    private static void Unlock(string name, CutsceneScript cutscene, ContentNames names)
    {
        if (names.Find<ActorData>(name) is { } person) cutscene.UnlockedActors.Add(person);
        else if (names.Find<SceneData>(name) is { } place) cutscene.UnlockedPlaces.Add(place);
        else throw new FormatException($"\"{name}\" is neither a person nor a place");
    }
}
