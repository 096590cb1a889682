using environment;
using localization;

namespace minigame;

/// <summary>Settings and texts that all jobs have in common, as authored in <c>content/minigames/work</c>.</summary>
public sealed class WorkData
{
    public required string name { get; init; }
    public required Sound minigameSong { get; init; }

    /// <summary>Choice in a dialogue with an employer.</summary>
    public required Wording kerja { get; init; }
    public required Wording mulaiKerja { get; init; }
    public required Wording sedangBekerja { get; init; }
    public required Wording istirahat { get; init; }

    /// <summary>Label of the button for a break.</summary>
    public required Wording istirahatDulu { get; init; }

    /// <summary>Format for the energy that an hour costs.</summary>
    public required Wording hourCost { get; init; }

    /// <summary>What the employer says if the player has too little energy for an hour.</summary>
    public required Wording terlaluLelah { get; init; }

    /// <summary>Format for the number of hours left.</summary>
    public required Wording hoursLeft { get; init; }

    /// <summary>Follows the name of the place in a message.</summary>
    public required Wording closed { get; init; }

    public required Wording perHour { get; init; }
    public required Wording dressCode { get; init; }

    /// <summary>Street with the schools, where the player improves stats.</summary>
    public required SceneData schoolStreet { get; init; }

    /// <summary>Follows the name of a school while the street is locked.</summary>
    public required Wording opensSoon { get; init; }
}
