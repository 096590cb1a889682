using System.Numerics;
using actor;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using journeys;
using player;
using quest;
using rules;
using time;
using userInterface;

namespace pictures;

/// <summary>
/// Plays a cutscene for its authors, and puts a small picture of each line on sheets, with the line number. The cutscene is
/// played three times: with the first, the second and the third answer to each question. The last pictures show how it ends.
/// </summary>
/// <param name="stage">Stage on which the cutscene plays.</param>
/// <param name="folder">Output folder of the sheets.</param>
/// <param name="facts">Facts to set before it begins, such as "Rumah=1", to show what depends on them.</param>
internal sealed class SceneSheets(Stage stage, string folder, IReadOnlyList<string> facts)
{
    private const float Frame = 1 / 60f;
    private const int Columns = 3, OnSheet = Columns * Columns, MostAnswers = 3;

    // Seconds until the effect of a step is visible, until a step must be waiting for input, and between two moves in a tutorial.
    private const float Glance = 0.75f, Rest = 6, Move = 2.5f;

    // Enough coins and stat points for every answer.
    private const int Purse = 10_000, Practice = 1000;

    // No line has more pages, so it must be a tutorial that can't be played here.
    private const int MostPages = 9;

    // Ids reserved for the cutscenes of each bachelor. The first of them is the first meeting.
    private const int IdsOfOneMan = 100;

    private static readonly Vector2 s_small = new(640, 360);

    private readonly SortedDictionary<string, string> _pictures = [];
    private readonly HashSet<Vector2> _ends = [];

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    public void Draw(string name)
    {
        new GamePages(stage).Walk("Rumah Ibu", "07:00");
        CutsceneGraph scene = stage.Content.Get<CutsceneGraph>(name);
        using var window = new DesktopWindow(stage, name);
        stage.Frame.Size = s_small * 2;
        for (int answer = 0; answer < MostAnswers; answer++)
        {
            Prepare(scene);
            Play(Scenes.DirectPlay(scene), window, Key.D1 + answer);
            TakeEnd(window);
        }
        int sheet = 0;
        foreach (KeyValuePair<string, string>[] pictures in _pictures.Chunk(OnSheet))
        {
            stage.Persistent.Add("sheet").Add(new SheetPage(new UITheme(stage), pictures));
            window.Capture(Path.Combine(folder, $"{name} {++sheet}.png"), s_small * Columns);
        }
    }

    /// <summary>Completes all earlier cutscenes and first meetings, and goes to the place of this one.</summary>
    private void Prepare(CutsceneGraph scene)
    {
        Scenes.Clear();
        foreach (CutsceneGraph other in stage.Content.All<CutsceneGraph>())
        {
            bool isFirstMeeting = other.id % IdsOfOneMan == 0;
            if (other != scene && (other.id < scene.id || isFirstMeeting)) Scenes.SetComplete(other, Date.Now);
        }
        GLOBAL.Player.SetCurrency(Currency.Money, Purse);
        foreach (StatType stat in Enum.GetValues<StatType>())
        {
            int needed = scene.GetRequiredLevel(stat);
            if (GLOBAL.Player.GetStatLevel(stat).level < needed) SystemLocator.StatSystem.AddStat(stat, Practice);
        }
        foreach (string fact in facts) SetFact(fact);
        Forgetting.ForgetFor(scene);
        SystemLocator.GameClock.Set(Time._9AM, Date.Now);
        SceneData place = scene.Script?.Places.FirstOrDefault() ?? GLOBAL.MotherHouseScene;
        // The previous run may have ended with the message that the place is closed.
        while (!GLOBAL.App.FastTravel(place)) Strike(Key.Enter);
        while (GLOBAL.App.IsInFlow) Strike(Key.Enter);
    }

    private void Play(Coroutine scene, DesktopWindow window, Key answer)
    {
        (int lastLine, int rests, float patience) = (-1, 0, Rest);
        var pupil = new Pupil(stage, () => stage.Step(Frame));
        while (!scene.IsDone)
        {
            int line = Scenes.Playback?.Line ?? 0;
            rests = line == lastLine ? rests + 1 : 0;
            lastLine = line;
            for (float played = 0; played < patience && !scene.IsDone && (Scenes.Playback?.Line ?? 0) == line; played += Frame)
            {
                if (MathF.Abs(played - Glance) < Frame / 2 && !SystemLocator.DialogSystem.Presenter.IsSpeaking) Take(window, line, rests);
                stage.Step(Frame);
            }
            if (scene.IsDone || (Scenes.Playback?.Line ?? 0) != line) continue;

            Take(window, line, rests);
            if (rests > MostPages) Scenes.Playback?.IsDoneForHer = true;
            bool isLesson = pupil.Act();
            patience = isLesson ? Move : Rest;
            if (isLesson) continue;

            for (Key key = answer; key >= Key.D1; key--) Strike(key); // the last available answer
            Strike(Key.Enter);
        }
    }

    private void Take(DesktopWindow window, int line, int page)
    {
        if (page > 1 && !SystemLocator.DialogSystem.Presenter.IsSpeaking) return; // nothing new, it waits for input
        string name = $"{line:000}{new string('+', page)}", file = Path.Combine(folder, "lines", name + ".png");
        if (line > 0 && _pictures.TryAdd(name, file)) window.Capture(file, s_small);
    }

    private void TakeEnd(DesktopWindow window)
    {
        for (float seen = 0; seen < Rest; seen += Frame) stage.Step(Frame);
        string name = $"end {_ends.Count + 1}", file = Path.Combine(folder, "lines", name + ".png");
        if (!_ends.Add(GLOBAL.Player.Position)) return;

        _pictures.Add(name, file);
        window.Capture(file, s_small);
    }

    private static void SetFact(string text)
    {
        string[] parts = text.Split('=', StringSplitOptions.TrimEntries);
        if (parts is not [var name, var value] || GLOBAL.AppBlackboard[name] is not { } fact || !int.TryParse(value, out int number))
        {
            throw new ArgumentException($"\"{text}\" sets no fact. Write it like Rumah=1; their names are in content/facts/App.json.");
        }
        fact.Encounter = number;
    }

    private void Strike(Key key)
    {
        stage.Input.KeyDown(key);
        stage.Step(Frame);
        stage.Input.KeyUp(key);
        stage.Step(Frame);
    }

    private sealed class SheetPage : Canvas
    {
        public SheetPage(UITheme theme, IEnumerable<KeyValuePair<string, string>> pictures)
        {
            Order = int.MaxValue;
            Children =
            [
                new Fill(Color.Black),
                new Grid { Columns = Columns, Children = [.. pictures.Select(picture => Tile(theme, picture.Key, picture.Value))] },
            ];
        }

        private static Image Tile(UITheme theme, string line, string file)
        {
            Task<Picture?> photo = theme.Stage.Pictures.FromPhoto(file, File.ReadAllBytes(file));
            while (!photo.IsCompleted) theme.Stage.Step(0);
            return new Image(photo.GetAwaiter().GetResult())
            {
                Width = s_small.X,
                Height = s_small.Y,
                Children = [new Label(line, theme.Text("onGrass"))],
            };
        }
    }
}
