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

/// <summary>Flows that save the game, and continue a saved one.</summary>
internal static class SaveAndLoad
{
    // Length of the name of a save.
    private const int MinNameLength = 3, MaxNameLength = 30;

    public static IEnumerator Save(SaveGameRequest request)
    {
        request.result = RequestResult.Fail(SaveTexts.NotSaved);
        BusyOverlayRequest.Raise(false); // the overlay would cover the question
        UserFile saved = UserFileService.GetFile(request.fileType);
        Date day = request.sleep ? Night.NextMorning() : Date.Now;
        WaitTask<bool> isSure = AskToReplace(saved, day);
        yield return isSure;
        WaitTask<string>? name = isSure.Result ? AskForSaveName(saved, day, request.forceOpen) : null;
        yield return name;
        if (name is null or { IsYieldBreak: true })
        {
            request.result = RequestResult.Success(0); // the player has cancelled: no failure, so no error message
            SaveGameRequest.NotifyNotSaved(request.sleep);
            yield break;
        }

        string? customName = name.Result == DefaultName(day) ? null : name.Result;
        // Saves the evening, too: the morning may begin with a long cutscene, and the player may quit during it.
        if (request.sleep) yield return new TryCoroutine(Write(request, customName));
        var writing = new TryCoroutine(Write(request, customName)); // the game goes on if this fails
        yield return request.sleep ? Night.Sleep(morningSteps: writing) : writing;
        if (request.result.success) SystemLocator.UISystem.Notify(SaveTexts.Saved, Stage.Current.Pictures.Get("icons/save"));
    }

    public static IEnumerator Load(UserFile saved)
    {
        yield return MenuAndGame.CloseMainMenu();
        SkippedSaveData skipped = MenuAndGame.PrepareWorld(GetSystemData(saved));
        if (!saved.IsComplete) skipped.Add(LeftOutTexts.Others, "its record is damaged, or has unknown members");
        if (skipped.Parts.Count > 0) UserFileService.BackUp(saved).LogFailure(Stage.Current.Log); // backs it up before the next save
        PlayerSystem.SerializeData record = SystemLocator.PlayerSystem.Record;
        GLOBAL.Player.SetName(saved.playerName ?? UserFile.UnnamedPlayer);
        // In a save with the number of its playthrough, the player has chosen this name.
        bool isUnnamed = GLOBAL.Player.Name == UserFile.UnnamedPlayer && record.life == 0;
        GLOBAL.LifeId = saved.LifeId; // an older save has none: it follows from the guid

        SystemLocator.EnvironmentSystem.TryGetScene(record.lastScene, out SceneData? place);
        yield return PlaceChange.LoadPlace(place ?? GLOBAL.MotherHouseScene);
        GLOBAL.Player.Position = new Vector2(record.playerPosX, record.playerPosy);
        LoadValidator.FixHusband();
        yield return PlaceChange.StartDailyLife();
        LoadValidator.Validate();
        GameplayStartedEvent.Raise();
        GameEvents.RaiseGameplayStarted();

        if (isUnnamed) yield return AskForName();
        yield return SystemLocator.SceneLoader.FadeIn();
        if (skipped.Parts.Count == 0) yield break;

        // Others comes last, as its text is "a few other things".
        IEnumerable<string> parts = skipped.Parts.OrderBy(static part => part == LeftOutTexts.Others);
        ShowMessageRequest.Raise(AppTexts.SomethingIsMissing.GetText(string.Join(", ", parts)));
    }

    /// <summary>
    /// Asks the player before replacing a save of another playthrough, or of a later day. The result is true if it may be
    /// replaced.
    /// </summary>
    private static WaitTask<bool> AskToReplace(UserFile saved, Date day)
    {
        bool isSafeToReplace = saved.IsOfCurrentLife && !(saved.Day?.GetDayOfStory() > day.GetDayOfStory());
        if (saved.isEmpty || isSafeToReplace) return Task.FromResult(true);

        string playerName = TextFormat.EscapeMarkup(saved.playerName ?? "");
        return AskQuestionRequest.Ask(AppTexts.SureToReplace.GetText(playerName, $"{saved.Day?.GetDayOfStory()}"), isRisky: true);
    }

    /// <summary>Asks the player for the name of the save. Proposes one, unless the player has named this slot before.</summary>
    private static WaitTask<string> AskForSaveName(UserFile saved, Date day, bool noClose)
    {
        bool hasCustomName = !saved.isEmpty && !saved.HasDefaultName;
        string proposedName = hasCustomName ? saved.fileName ?? "" : DefaultName(day);
        LocalizeString questionForEmptySlot = day == Date.Now ? AppTexts.NameIt : AppTexts.NameTheMorning;
        return InputTextRequest.Ask(
            proposedName, saved.isEmpty ? questionForEmptySlot : AppTexts.WillBeReplaced,
            static name => name.Trim().Length >= MinNameLength, noClose, MaxNameLength);
    }

    /// <summary>Default name of a save: the day and the street.</summary>
    private static string DefaultName(Date day) => DefaultSaveName.Create(day, (GLOBAL.CurrentScene.Street ?? GLOBAL.CurrentScene).Name);

    /// <summary>Writes the game into the slot of the request, and stores the outcome there.</summary>
    /// <param name="request">Request to save the game.</param>
    /// <param name="customName">Null for the default name. Its day may differ from the proposed one: a wedding takes all Sunday.</param>
    private static IEnumerator Write(SaveGameRequest request, string? customName)
    {
        BusyOverlayRequest.Raise(true);
        try
        {
            WaitTask<RequestResult> saving = UserFileService.Save(
                GLOBAL.Player.Name, request.fileType, GLOBAL.UserId, WebServices.DeviceNow(), customName ?? DefaultName(Date.Now));
            yield return saving;
            request.result = saving.Result;
            if (saving.Result.success) GLOBAL.LastSaveTime = GLOBAL.LastServerTime;
        }
        finally
        {
            BusyOverlayRequest.Raise(false); // the overlay would cover the night
        }
    }

    /// <summary>
    /// Returns the systems' parts of a save. Older versions stored the data of <see cref="PlayerSystem"/> separately, with one
    /// member spelled differently.
    /// </summary>
    private static SerializeData GetSystemData(UserFile saved)
    {
        IEnumerable<SystemData> parts = saved.systemData?.systemData ?? [];
        if (!saved.oldGlobalSerialize.isValid) return new SerializeData([.. parts]);

        JsonNode world = JsonSerializer.SerializeToNode(saved.oldGlobalSerialize)!;
        world["playerPosy"] = world["playerPosY"]!.DeepClone();
        PlayerSystem system = SystemLocator.PlayerSystem;
        return new SerializeData([.. parts.Where(part => SystemRegistry.Find(part.name) != system), new SystemData(system.Alias, world)]);
    }

    /// <summary>Asks for the player character's name, which is missing in some older saves.</summary>
    private static IEnumerator AskForName()
    {
        WaitTask<string> name = InputTextRequest.Ask(
            GLOBAL.Player.Name, AppTexts.WhatIsYourName, InputTextRequest.IsValidPlayerName, noClose: false);
        yield return name;
        if (!name.IsYieldBreak) GLOBAL.Player.SetName(name.Result);
    }
}
