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
/// Plays a scene of her story for whoever writes it, and puts a small picture of each line on sheets, with its number. It is
/// played three times: first she gives the first answer to everything, then the second, then the third. The last pictures show
/// where she stands when it is over.
/// </summary>
/// <param name="stage">Where it is played.</param>
/// <param name="folder">Where the sheets go.</param>
/// <param name="facts">What is true before it begins, such as "Rumah=1": what stands behind a "when fact" is seen then.</param>
internal sealed class SceneSheets(Stage stage, string folder, IReadOnlyList<string> facts)
{
    private const float Frame = 1 / 60f;
    private const int Columns = 3, OnSheet = Columns * Columns, MostAnswers = 3;

    // By then she sees what a step does, and by then a page is written. What lasts longer waits for her.
    private const float Glance = 0.75f, Rest = 6, Move = 2.5f;

    // Enough for whatever an answer costs.
    private const int Purse = 10_000, Practice = 1000;

    // A line has fewer pages, so this is a lesson that nobody can play here.
    private const int MostPages = 9;

    // The first of them is how she meets him.
    private const int IdsOfOneMan = 100;

    private static readonly Vector2 s_small = new(640, 360);

    private readonly SortedDictionary<string, string> _pictures = [];
    private readonly HashSet<Vector2> _ends = [];

    private static CutsceneSystem Scenes => SystemLocator.CutsceneSystem;

    public void Draw(string name)
    {
        new GamePages(stage).Walk("Rumah Ibu", "07:00");
        CutsceneGraph scene = stage.Content.Get<CutsceneGraph>(name);
        using var window = new GameWindow(stage, name);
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
            stage.Persistent.Add("sheet").Add(new SheetPage(new Kit(stage), pictures));
            window.Capture(Path.Combine(folder, $"{name} {++sheet}.png"), s_small * Columns);
        }
    }

    /// <summary>She has seen all that come before it, knows everybody, and is where it plays.</summary>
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
        // The last time may have ended with a message: the place is closed today.
        while (!GLOBAL.App.FastTravel(place)) Strike(Key.Enter);
        while (GLOBAL.App.IsInFlow) Strike(Key.Enter);
    }

    private void Play(Routine scene, GameWindow window, Key answer)
    {
        (int lastLine, int rests, float patience) = (-1, 0, Rest);
        var pupil = new Pupil(stage, () => stage.Step(Frame));
        while (!scene.IsDone)
        {
            int line = Scenes.Performance?.Line ?? 0;
            rests = line == lastLine ? rests + 1 : 0;
            lastLine = line;
            for (float played = 0; played < patience && !scene.IsDone && (Scenes.Performance?.Line ?? 0) == line; played += Frame)
            {
                if (MathF.Abs(played - Glance) < Frame / 2 && !SystemLocator.DialogSystem.Presenter.IsSpeaking) Take(window, line, rests);
                stage.Step(Frame);
            }
            if (scene.IsDone || (Scenes.Performance?.Line ?? 0) != line) continue;

            Take(window, line, rests);
            if (rests > MostPages) Scenes.Performance?.IsDoneForHer = true;
            bool isLesson = pupil.Act();
            patience = isLesson ? Move : Rest;
            if (isLesson) continue;

            for (Key key = answer; key >= Key.D1; key--) Strike(key); // the last one that there is
            Strike(Key.Enter);
        }
    }

    private void Take(GameWindow window, int line, int page)
    {
        if (page > 1 && !SystemLocator.DialogSystem.Presenter.IsSpeaking) return; // nothing new: it is her turn
        string name = $"{line:000}{new string('+', page)}", file = Path.Combine(folder, "lines", name + ".png");
        if (line > 0 && _pictures.TryAdd(name, file)) window.Capture(file, s_small);
    }

    private void TakeEnd(GameWindow window)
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
            throw new ArgumentException($"\"{text}\" sets no fact. Write it like Rumah=1; their names stand in content/facts/App.json.");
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
        public SheetPage(Kit kit, IEnumerable<KeyValuePair<string, string>> pictures)
        {
            Order = int.MaxValue;
            Children =
            [
                new Fill(Color.Black),
                new Grid { Columns = Columns, Children = [.. pictures.Select(picture => Tile(kit, picture.Key, picture.Value))] },
            ];
        }

        private static Image Tile(Kit kit, string line, string file)
        {
            Task<Picture?> photo = kit.Stage.Pictures.FromPhoto(file, File.ReadAllBytes(file));
            while (!photo.IsCompleted) kit.Stage.Step(0);
            return new Image(photo.GetAwaiter().GetResult())
            {
                Width = s_small.X,
                Height = s_small.Y,
                Children = [new Label(line, kit.Text("onGrass"))],
            };
        }
    }
}
