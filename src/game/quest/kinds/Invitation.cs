using cutscene;
using environment;
using rules;

namespace quest;

/// <summary>
/// A villager tells the player where a cutscene is ready to play. Starts by itself, and stays in the quest panel until the
/// cutscene has played: see <see cref="Invitations"/>.
/// </summary>
public sealed class Invitation : QuestData
{
    public required CutsceneGraph scene { get; init; }

    /// <summary>Days before the invitation is sent, in which the player may find the cutscene without it.</summary>
    public int days { get; init; }

    /// <summary>Conditions for sending it, usually the hours at which the villager has time.</summary>
    public Rule[] when { get; init; } = [];

    /// <summary>The place where the cutscene plays. <see cref="QuestValidator"/> checks that there is one.</summary>
    public SceneData Place => scene.Script!.Places[0];

    public override IQuestInstance CreateInstance() => new InvitationInstance(this);
}
