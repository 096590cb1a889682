using core;
using quest;

namespace journeys;

/// <summary>What scenes do to the quests that stand for her romance.</summary>
public sealed class StepOfRomanceTests : IDisposable
{
    private const string Steps = "> start quest Jadian\n> close quest Jadian\n> close quest Menikah";

    private readonly Rehearsal _stage = new([Steps]);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_scene_closes_one_step_and_opens_the_next()
    {
        _stage.Perform(Steps);

        ContentStore content = _stage.Play.Stage.Content;
        QuestSystem quests = SystemLocator.QuestSystem;
        Assert.True(quests.IsCompleted(content.Get<QuestData>("Jadian")));
        Assert.True(quests.IsCompleted(content.Get<QuestData>("Menikah"))); // nobody had asked for that one
        Assert.Equal("Tunangan", Assert.Single(quests.ActiveQuests).Data.name);
    }
}
