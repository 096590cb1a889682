using System.Numerics;
using actor;
using core;
using cutscene;
using dialog;
using economy;
using environment;
using player;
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
internal sealed class CutsceneContactSheets(Stage stage, string folder, IReadOnlyList<string> facts)
{
    private const int Columns = 3, PicturesPerSheet = Columns * Columns, MaxAnswers = 3;

    // Seconds until the effect of a step is visible, until a step must be waiting for input, and between two moves in a tutorial.
    private const float EffectSeconds = 0.75f, MaxStepSeconds = 6, TutorialMoveSeconds = 2.5f;

    // Enough coins and stat points for every answer.
    private const int Coins = 10_000, StatPoints = 1000;

    // No line has more pages, so it must be a tutorial that can't be played here.
    private const int MaxPages = 9;

    // Ids reserved for the cutscenes of each bachelor. The first of them is the first meeting.
    private const int IdsPerBachelor = 100;

    private static readonly Vector2 s_pictureSize = new(640, 360);

    private readonly SortedDictionary<string, string> _pictures = [];
    private readonly HashSet<Vector2> _endPositions = [];

    private static CutsceneSystem Cutscenes => SystemLocator.CutsceneSystem;

    /// <summary>The line of the script that is playing, or 0.</summary>
    private static int CurrentLine => Cutscenes.Playback?.Line ?? 0;

    public void Draw(string name)
    {
        new GamePages(stage).StartAt("Rumah Ibu", "07:00");
        CutsceneGraph cutscene = stage.Content.Get<CutsceneGraph>(name);
        using var window = new DesktopWindow(stage, name);
        stage.Frame.Size = s_pictureSize * 2;
        for (int answer = 0; answer < MaxAnswers; answer++)
        {
            Prepare(cutscene);
            Play(Cutscenes.DirectPlay(cutscene), window, Key.D1 + answer);
            CaptureEnd(window);
        }
        foreach ((int index, KeyValuePair<string, string>[] pictures) in _pictures.Chunk(PicturesPerSheet).Index())
        {
            stage.Persistent.Add("sheet").Add(new SheetPage(new UITheme(stage), pictures));
            window.Capture(Path.Combine(folder, $"{name} {index + 1}.png"), s_pictureSize * Columns);
        }
    }

    /// <summary>Completes all earlier cutscenes and first meetings, and goes to the place of this one.</summary>
    private void Prepare(CutsceneGraph cutscene)
    {
        Cutscenes.Clear();
        foreach (CutsceneGraph other in stage.Content.All<CutsceneGraph>())
        {
            bool isFirstMeeting = other.id % IdsPerBachelor == 0;
            if (other != cutscene && (other.id < cutscene.id || isFirstMeeting)) Cutscenes.SetComplete(other, Date.Now);
        }
        GLOBAL.Player.SetCurrency(Currency.Money, Coins);
        foreach (StatType stat in Enum.GetValues<StatType>())
        {
            int needed = cutscene.GetRequiredLevel(stat);
            if (GLOBAL.Player.GetStatLevel(stat).level < needed) SystemLocator.StatSystem.AddStat(stat, StatPoints);
        }
        foreach (string fact in facts) SetFact(fact);
        DemandExpiry.ExpireFor(cutscene);
        SystemLocator.GameClock.Set(Time._9AM, Date.Now);
        SceneData place = cutscene.Script?.Places.FirstOrDefault() ?? GLOBAL.MotherHouseScene;
        // The previous run may have ended with the message that the place is closed.
        while (!GLOBAL.App.FastTravel(place)) stage.PressKey(Key.Enter);
        while (GLOBAL.App.IsInFlow) stage.PressKey(Key.Enter);
    }

    private void Play(Coroutine coroutine, DesktopWindow window, Key answer)
    {
        int lastLine = -1, repeats = 0;
        float maxSeconds = MaxStepSeconds;
        var tutorialPlayer = new TutorialPlayer(stage, () => stage.StepFrames());
        while (!coroutine.IsDone)
        {
            int line = CurrentLine;
            repeats = line == lastLine ? repeats + 1 : 0;
            lastLine = line;
            bool IsStillAtLine() => !coroutine.IsDone && CurrentLine == line;
            int maxFrames = (int)(maxSeconds / StageSteps.FrameSeconds), effectFrame = (int)(EffectSeconds / StageSteps.FrameSeconds);
            for (int frame = 0; frame < maxFrames && IsStillAtLine(); frame++)
            {
                if (frame == effectFrame && !SystemLocator.DialogSystem.Presenter.IsSpeaking) Capture(window, line, repeats);
                stage.StepFrames();
            }
            if (!IsStillAtLine()) continue;

            Capture(window, line, repeats);
            if (repeats > MaxPages) Cutscenes.Playback?.IsTaskSkipped = true;
            bool hasMoved = tutorialPlayer.MakeMove();
            maxSeconds = hasMoved ? TutorialMoveSeconds : MaxStepSeconds;
            if (hasMoved) continue;

            for (Key key = answer; key >= Key.D1; key--) stage.PressKey(key); // the last available answer
            stage.PressKey(Key.Enter);
        }
    }

    private void Capture(DesktopWindow window, int line, int page)
    {
        if (page > 1 && !SystemLocator.DialogSystem.Presenter.IsSpeaking) return; // nothing new, it waits for input
        string name = $"{line:000}{new string('+', page)}", file = Path.Combine(folder, "lines", name + ".png");
        if (line > 0 && _pictures.TryAdd(name, file)) window.Capture(file, s_pictureSize);
    }

    private void CaptureEnd(DesktopWindow window)
    {
        stage.StepSeconds(MaxStepSeconds);
        string name = $"end {_endPositions.Count + 1}", file = Path.Combine(folder, "lines", name + ".png");
        if (!_endPositions.Add(GLOBAL.Player.Position)) return;

        _pictures.Add(name, file);
        window.Capture(file, s_pictureSize);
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
                Width = s_pictureSize.X,
                Height = s_pictureSize.Y,
                Children = [new Label(line, theme.Style("onGrass"))],
            };
        }
    }
}
