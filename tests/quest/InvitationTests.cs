/*
 * Compares the authored invitations and cutscenes with each other, without starting a quest or
 * setting the clock. One test collects the cutscenes that an invitation, a Sunday date or a
 * scripted quest points to, and lets two predicates decide which of the others may stay
 * unannounced. The theories look up an invitation by name and hold its text, the time rule of its
 * cutscene and the required stat levels against the values in their rows.
 */
using cutscene;
using rules;
using time;

namespace quest.tests;

/// <summary>Invitations to cutscenes of the story, as authored in the content.</summary>
public sealed class InvitationTests(GameFixture game) : IClassFixture<GameFixture>
{
    // Ids of cutscenes. The first ones are guided by the tutorial.
    private const int LastGuidedCutscene = 8, LastMainStoryCutscene = 30, FirstBachelorCutscene = 100, FirstFailureCutscene = 600;

    /// <summary>Only small cutscenes may be found by chance. Those of the main story and of romances must be announced.</summary>
    [Fact]
    public void Every_important_cutscene_is_announced()
    {
        // A scripted quest may have no cutscene, so OfType drops the nulls there.
        HashSet<CutsceneGraph> announced =
        [
            .. game.Content.All<Invitation>().Select(static invitation => invitation.scene),
            .. game.Content.All<AppointmentQuest>().Select(static date => date.cutsceneToPlay),
            .. game.Content.All<ScriptedQuest>().Select(static quest => quest.cutscene).OfType<CutsceneGraph>(),
        ];
        // IsImportant must come first: it makes sure that there is a script with a place, which
        // IsFoundWithoutHelp reads unchecked. Names are selected so that a failure lists the
        // cutscenes.
        Assert.Empty(game.Content.All<CutsceneGraph>()
            .Where(cutscene => IsImportant(cutscene) && !announced.Contains(cutscene) && !IsFoundWithoutHelp(cutscene))
            .Select(static cutscene => cutscene.name));
    }

    /// <summary>
    /// The texts are Indonesian and use the twelve-hour clock, so "jam tiga" stands for 15:00.
    /// "Setengah empat" is half an hour before four, hence 15:30.
    /// </summary>
    [Theory]
    [InlineData("Tamu dari Kota", "setengah empat", "15:30")]
    [InlineData("Sedekah Kali", "pukul empat", "16:00")]
    [InlineData("Hari Jadi Pelundi", "pukul sembilan", "09:00")]
    [InlineData("Bangku di Tepi Kali", "pukul lima", "17:00")]
    [InlineData("Kursinya Diam", "jam lima", "17:00")]
    [InlineData("Formulir", "pukul empat", "16:00")]
    [InlineData("Lampu Klinik", "jam tiga", "15:00")]
    [InlineData("Kursi Bolak-Balik", "jam empat", "16:00")]
    [InlineData("Hormat ke Pintu", "jam tiga", "15:00")]
    [InlineData("Tinggal Kamu", "jam enam", "18:00")]
    [InlineData("Bangku Sore", "jam lima", "17:00")]
    [InlineData("Dua Gelas Air", "jam lima", "17:00")]
    [InlineData("Tutup Cepat", "jam lima", "17:00")]
    public void Invitation_names_the_hour_from_which_its_cutscene_can_begin(string name, string hourText, string hour)
    {
        var invitation = (Invitation)game.Content.Get<QuestData>(name);
        Assert.Contains(hourText, invitation.questDescription, StringComparison.Ordinal);
        // Single throws unless the script has exactly one such rule, so a cutscene with two time
        // windows can't be listed here.
        Assert.Equal(Time.Parse(hour), invitation.scene.Script!.Rules.OfType<MinMaxTimeRule>().Single().minTime);
    }

    [Theory]
    [InlineData("Hari Jadi Pelundi", 2)]
    [InlineData("Eni Duduk Terus", 0)]
    public void Cutscene_knows_the_stat_levels_required_by_all_its_answers(string invitation, int fitness)
    {
        CutsceneGraph cutscene = ((Invitation)game.Content.Get<QuestData>(invitation)).scene;
        Assert.Equal(fitness, cutscene.requiredStatFitness);
        Assert.Equal((0, 0, 0), (cutscene.requiredStatBeauty, cutscene.requiredStatCommunication, cutscene.requiredStatIntelligence));
        Assert.Equal(fitness > 0, cutscene.HasStatRequirement);
    }

    private static bool IsImportant(CutsceneGraph cutscene)
    {
        // Ids 9 to 30 are the main story, and 100 to 599 the romances. A cutscene without a script
        // or a place doesn't count, whatever its id.
        bool isMainStory = cutscene.id is > LastGuidedCutscene and <= LastMainStoryCutscene;
        bool isRomance = cutscene.id is >= FirstBachelorCutscene and < FirstFailureCutscene;
        return (isMainStory || isRomance) && cutscene.Script is { Places: not [] };
    }

    /// <summary>
    /// Needs a script with at least one place. A cutscene at home without any time rule passes too,
    /// because All holds for an empty sequence.
    /// </summary>
    private static bool IsFoundWithoutHelp(CutsceneGraph cutscene)
    {
        // The player has left this bachelor, and knows where he is.
        if (cutscene.name.EndsWith("BigRecon", StringComparison.Ordinal)) return true;

        // Begins at home when the player character gets up.
        return cutscene.Script!.Places[0].ShortName == "Rumah Ibu"
            && cutscene.Script.Rules.OfType<MinMaxTimeRule>().All(static rule => rule.minTime.IsBefore(Time._9AM));
    }
}
