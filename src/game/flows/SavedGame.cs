using System.Collections;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using actor;
using core;
using environment;
using localization;
using online;
using player;
using save;
using time;
using tovarine.util;
using userInterface;

namespace flows;

/// <summary>How a game is put by, and how she goes on with it another day.</summary>
internal static class SavedGame
{
    private const float FadeSeconds = 0.2f;

    // Of the name of a save
    private const int LeastLetters = 3, MostLetters = 30;

    public static IEnumerator Save(SaveGameRequest request)
    {
        request.result = RequestResult.Fail(SaveTexts.NotSaved);
        BusyOverlayRequest.Raise(false); // it would lie over the question
        UserFile saved = UserFileService.GetFile(request.fileType);
        Date day = request.sleep ? Night.NextMorning() : Date.Now;
        WaitTask<bool> isSure = AskToReplace(saved, day);
        yield return isSure;
        WaitTask<string>? name = isSure.Result ? AskHowToCallIt(saved, day, request.forceOpen) : null;
        yield return name;
        if (name is null or { IsYieldBreak: true })
        {
            request.result = RequestResult.Success(0);
            SaveGameRequest.TellNotSaved(request.sleep);
            yield break;
        }

        string? ownName = name.Result == Proposal(day) ? null : name.Result;
        // Her morning may begin with a long scene: whoever leaves in the middle of it has kept the evening.
        if (request.sleep) yield return new Attempt(Write(request, ownName));
        var writing = new Attempt(Write(request, ownName)); // if it fails, the game still goes on
        yield return request.sleep ? Night.Sleep(atDawn: writing) : writing;
        if (request.result.success) SystemLocator.UISystem.Mention(SaveTexts.Saved, Stage.Current.Pictures.Get("icons/save"));
    }

    public static IEnumerator GoOn(UserFile saved)
    {
        yield return MenuAndGame.LeaveMenu();
        LeftOut leftOut = MenuAndGame.PrepareWorld(PartsOf(saved));
        if (!saved.IsWhole) leftOut.Add(LeftOutTexts.Others, "its record is damaged, or has members that nobody knows");
        if (leftOut.Parts.Count > 0) UserFileService.Keep(saved).LogFailure(Stage.Current.Log); // her next save waits for it
        GLOBAL.Player.SetName(saved.playerName ?? "Player");

        PlayerSystem.SerializeData last = SystemLocator.PlayerSystem.Record;
        SystemLocator.EnvironmentSystem.TryGetScene(last.lastScene, out SceneData? place);
        yield return PlaceChange.PutUp(place ?? GLOBAL.MotherHouseScene);
        GLOBAL.Player.Position = new Vector2(last.playerPosX, last.playerPosy);
        LoadValidator.FixHusband();
        yield return PlaceChange.Live();
        LoadValidator.Validate();
        GameplayStartedEvent.Raise();
        GameEvents.RaiseGameplayStarted();

        if (GLOBAL.Player.Name == "Player") yield return AskForName();
        yield return SystemLocator.SceneLoader.FadeIn(FadeSeconds);
        if (leftOut.Parts.Count == 0) yield break;

        // "and a few other things" comes last
        IEnumerable<string> parts = leftOut.Parts.OrderBy(static part => part == LeftOutTexts.Others);
        ShowMessageRequest.Raise(AppTexts.SomethingIsMissing.GetText(string.Join(", ", parts)));
    }

    /// <summary>What she has reached since she last saved here replaces it without a question. Another life does not.</summary>
    private static WaitTask<bool> AskToReplace(UserFile saved, Date day)
    {
        bool isHers = saved.IsOfThisLife && !(saved.Day?.GetDayOfStory() > day.GetDayOfStory());
        if (saved.isEmpty || isHers) return Task.FromResult(true);

        string whose = TextFormat.AsTyped(saved.playerName ?? "");
        return AskQuestionRequest.Ask(AppTexts.SureToReplace.GetText(whose, $"{saved.Day?.GetDayOfStory()}"), isRisky: true);
    }

    /// <summary>Unless she has found a name of her own for this place, one is proposed to her.</summary>
    private static WaitTask<string> AskHowToCallIt(UserFile saved, Date day, bool noClose)
    {
        bool isHerOwn = !saved.isEmpty && !saved.IsCalledByDay;
        LocalizeString words = !saved.isEmpty ? AppTexts.WillBeReplaced : day == Date.Now ? AppTexts.NameIt : AppTexts.NameTheMorning;
        return InputTextRequest.Ask(
            isHerOwn ? saved.fileName ?? "" : Proposal(day), words,
            static name => name.Trim().Length >= LeastLetters, noClose, MostLetters);
    }

    /// <summary>The day, and the street where she sleeps.</summary>
    private static string Proposal(Date day) => UserFile.NameFor(day, (GLOBAL.CurrentScene.Street ?? GLOBAL.CurrentScene).Name);

    /// <param name="request">Where to.</param>
    /// <param name="ownName">Null when it is called by its day. That need not be the one she expected: a wedding takes all Sunday.</param>
    private static IEnumerator Write(SaveGameRequest request, string? ownName)
    {
        BusyOverlayRequest.Raise(true);
        try
        {
            WaitTask<RequestResult> saving = UserFileService.Save(
                GLOBAL.Player.Name, request.fileType, GLOBAL.UserId, WebServices.DeviceNow(), ownName ?? Proposal(Date.Now));
            yield return saving;
            request.result = saving.Result;
            if (saving.Result.success) GLOBAL.LastSaveTime = GLOBAL.LastServerTime;
        }
        finally
        {
            BusyOverlayRequest.Raise(false); // or nobody could read what the night brings
        }
    }

    /// <summary>
    /// Older versions kept apart what is the player system's part today. Its members
    /// are called the same, but for one letter.
    /// </summary>
    private static SerializeData PartsOf(UserFile saved)
    {
        IEnumerable<SystemData> parts = saved.systemData?.systemData ?? [];
        if (!saved.oldGlobalSerialize.isValid) return new SerializeData([.. parts]);

        JsonNode world = JsonSerializer.SerializeToNode(saved.oldGlobalSerialize)!;
        world["playerPosy"] = world["playerPosY"]!.DeepClone();
        PlayerSystem system = SystemLocator.PlayerSystem;
        return new SerializeData([.. parts.Where(part => SystemRegistry.Find(part.name) != system), new SystemData(system.Alias, world)]);
    }

    /// <summary>Some older saves have lost it.</summary>
    private static IEnumerator AskForName()
    {
        WaitTask<string> name = InputTextRequest.Ask(
            GLOBAL.Player.Name, AppTexts.WhatIsYourName, InputTextRequest.IsValidPlayerName, noClose: false);
        yield return name;
        if (!name.IsYieldBreak) GLOBAL.Player.SetName(name.Result);
    }
}
