/*
 * Shows cutscene narration, pictures, dialogue lines and banners over the running game, and the
 * album that collects the pictures. Page starts the game in the mother's house, resets the shared
 * cutscene screen, covers the village as far as the page asks, and only then shows the content.
 * Screen and Presenter belong to global systems, so what one page leaves there would reach the
 * next without that reset. Pictures are loaded by stepping the stage until they are ready.
 */
using System.Collections;
using actor;
using asset;
using core;
using cutscene;
using dialog;
using phone;
using userInterface;

namespace pictures;

/// <summary>Texts and pictures that cutscenes show on the full screen, and the album that keeps the pictures.</summary>
internal sealed class CutscenePages(Stage stage, Action<string, string> startAt)
{
    private const string NarrationText = "Enam tahun kamu mendengarkan keluhan orang.";

    /// <summary>
    /// Looked up on every use, so it follows the cutscene system that is current when a page runs.
    /// </summary>
    private static CutsceneScreenImage Screen => SystemLocator.CutsceneSystem.ScreenImage;
    private static IDialogPresenter Presenter => SystemLocator.DialogSystem.Presenter;

    public ScreenshotPage[] All =>
    [
        Page("cutscene-narration", () => Run(Screen.SetNarration(NarrationText, secondsPerCharacter: 0.02f)), seconds: 2),
        Page("cutscene-picture-first", () => Show("Pulang"), seconds: 0.6f),
        Page("cutscene-picture", () =>
        {
            Show("Soang Penjaga");
            Screen.SetBannerText("Hijau jalan. Merah jadi patung.");
        }, seconds: 7),
        Page("cutscene-line", () =>
        {
            // Does not wait for a click on the picture, since a line of dialogue follows at once.
            Show("Pulang", waitClick: false);
            Presenter.ShowText("Nggak ada orang, Pak! Cuma kursi!", Mama);
            Presenter.Next();
        }, seconds: 7),
        Page("cutscene-whisper", () =>
        {
            // Alpha is 0 on this page, so no picture covers the village and the speaker must not
            // count as covered.
            Presenter.ShowText(SpeechBox.ToWhisper("Jangan keras-keras. Kursinya dengar."), Mama with { IsCovered = false });
            Presenter.Next();
        }, seconds: 1, alpha: 0),
        Page("cutscene-choice", () =>
        {
            Show("Pulang", waitClick: false);
            Presenter.ShowText("Nggak ada orang, Pak! Cuma kursi!", Mama);
            Presenter.Next();
            // The answers are offered after Next has completed the line they reply to.
            var answers = new DialogChoiceSet();
            foreach (string answer in (string[])["Kursinya kedip.", "Selamat sore, Kursi.", "Bu, ini aku. Ayu."]) answers.AddChoice(answer);
            Presenter.ShowChoices(Mama, answers);
        }, seconds: 7),
        Page("cutscene-banner", () =>
        {
            // Clears the open panels, so that the banner stands over the plain game, and lets taps
            // through to it.
            UISystem.Panels.PopAll();
            Screen.LetsTapsThrough = true;
            Screen.SetBannerText("Ketuk lantai buat jalan. Cari Ibu!");
        }, seconds: 1, alpha: 0),
        Page("gallery-empty", () => UISystem.Panels.Push<GalleryView>(), seconds: 1, alpha: null),
        Page("gallery", OpenAlbum, seconds: 1, alpha: null),
        Page("gallery-picture", () =>
        {
            OpenAlbum();
            // A step without time gives the album a chance to build its entries before one is
            // searched by name.
            stage.Step(0);
            ((UIButton)stage.Canvases.Find("Pulang")!).Click();
        }, seconds: 7, alpha: null),
    ];

    /// <summary>The mother as the speaker, with the village covered by a picture.</summary>
    private static SpeakerInfo Mama
    {
        get
        {
            // The actor is looked up anew on each access, because starting a page may replace it.
            // The with expression makes a changed copy.
            SpeakerInfo mama = SystemLocator.ActorSystem.FindActor(Stage.Current.Content.Get<AntagonistData>("Mama")).GetSpeakerInfo();
            return mama with { IsCovered = true };
        }
    }

    /// <param name="name">Name of the page.</param>
    /// <param name="show">Shows the content.</param>
    /// <param name="seconds">Time until the picture is taken.</param>
    /// <param name="alpha">How much of the village the cutscene covers, or null without a cutscene.</param>
    private ScreenshotPage Page(string name, Action show, float seconds, float? alpha = 1) => new(name, _ =>
    {
        startAt("Rumah Ibu", "08:30");
        // Comes first, because a null alpha means no cutscene at all, and a screen left active by
        // an earlier page would stay. An alpha of 0 is different: the screen is active but covers
        // nothing.
        Screen.Deactivate();
        if (alpha is { } cover) Screen.Activate(cover);
        show();
    }, seconds);

    private static void Run(IEnumerator step) => Screen.Run(step);

    private void Show(string picture, bool waitClick = true)
    {
        var asset = stage.Content.Get<CutsceneImageAsset>(picture);
        // This method is not async, so it polls the task and steps the stage by zero seconds,
        // which lets loading go on without moving the game's time. ResultAsset is read only after
        // the task has ended.
        Task<bool> loading = Load(asset);
        while (!loading.IsCompleted) stage.Step(0);
        // A time of 0 asks for the picture without a gradual change.
        Run(Screen.SetImage(asset.ResultAsset, time: 0, waitClick, firstView: asset.firstView));
    }

    /// <summary>
    /// True only if both steps succeed. When the download fails, LoadAsset is not called.
    /// </summary>
    private static async Task<bool> Load(CutsceneImageAsset asset) => !(await asset.Download()).IsFail && !(await asset.LoadAsset()).IsFail;

    /// <summary>
    /// The album takes a dictionary from owner to a list of that owner's pictures, here built from
    /// all pictures in the content, whatever the player has unlocked.
    /// </summary>
    private void OpenAlbum() => UISystem.Panels.Push<GalleryView>(album => album.Fill(
        stage.Content.All<CutsceneImageAsset>().GroupBy(static photo => photo.owner)
            .ToDictionary(static photos => photos.Key, Enumerable.ToList)));
}
