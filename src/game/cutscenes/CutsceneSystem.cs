using System.Collections;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using core;
using localization;
using time;
using userInterface;

namespace cutscene;

/// <summary>
/// Remembers which scenes of her story she has seen, and when. The front door of this folder. What the game asks of
/// whoever plays them stands in <see cref="ICutsceneSystem"/>.
/// </summary>
public sealed class CutsceneSystem : IGameSystem
{
    private readonly Dictionary<CutsceneGraph, Date> _completed = [];
    private Dictionary<int, CutsceneGraph> _scenesById = [];

    /// <summary>Who is on stage.</summary>
    public CutscenePawnRegistry PawnRegistry { get; } = new();

    /// <summary>What is seen in place of the village.</summary>
    public CutsceneScreenImage ScreenImage { get; private set; } = null!;

    public string Alias => "CutsceneSystem";
    public LocalizeString Keeps => LeftOutTexts.Story;

    public IEnumerator Initialize()
    {
        _scenesById = Stage.Current.Content.All<CutsceneGraph>().ToDictionary(static scene => scene.id);
        ScreenImage = GLOBAL.PersistentScene.Add("Cutscene Screen").Add(new CutsceneScreenImage(Stage.Current.Kit));
        ScreenImage.Deactivate();
        yield break;
    }

    /// <summary>She has seen it to its end.</summary>
    public bool IsComplete(CutsceneGraph scene) => _completed.ContainsKey(scene);

    /// <summary>The day on which she has last seen it to its end, or null.</summary>
    public Date? DateCompleted(CutsceneGraph scene) => _completed.TryGetValue(scene, out Date date) ? date : null;

    public void SetComplete(CutsceneGraph scene, Date date) => _completed[scene] = date;

    public void NewGame() => Clear();
    public void Clear() => _completed.Clear();

    public object Save() => new SerializeData([.. _scenesById.Values.Select(Write)]);

    public void Load(JsonNode data, LeftOut leftOut)
    {
        var saved = new SavedPart(data, Keeps, leftOut);
        foreach ((int id, _, Date date) in saved.ReadList<CutsceneSerialize>("cutscenes").Where(static scene => scene.isComplete))
        {
            // Whatever has become of the day, she has seen it.
            if (_scenesById.TryGetValue(id, out CutsceneGraph? scene)) SetComplete(scene, date.Exists() ? date : Date.DayOne);
            else saved.LeaveOut($"there is no scene {id}");
        }
        if (saved.ReadList<int>("registerPlayCutscene").Count > 0) saved.LeaveOut("nobody can play the scenes that wait in it");
    }

    private CutsceneSerialize Write(CutsceneGraph scene) => new(scene.id, IsComplete(scene), DateCompleted(scene) ?? default);

    private sealed record SerializeData(CutsceneSerialize[] cutscenes);

    /// <summary>The day only means something when she has seen the scene.</summary>
    private sealed record CutsceneSerialize([property: JsonRequired] int id, bool isComplete, Date dateComplete);
}
