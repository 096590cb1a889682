using environment;
using localization;

namespace minigame;

/// <summary>Settings and texts that all jobs have in common, as authored in <c>content/minigames/work</c>.</summary>
public sealed class WorkData
{
    public required string name { get; init; }
    public required Sound minigameSong { get; init; }

    /// <summary>Choice in a dialogue with an employer.</summary>
    public required BilingualText kerja { get; init; }

    /// <summary>Label of the button that starts or continues the shift.</summary>
    public required BilingualText mulaiKerja { get; init; }

    // What the clock says during work, and during a break.
    public required BilingualText sedangBekerja { get; init; }
    public required BilingualText istirahat { get; init; }

    /// <summary>Label of the button for a break.</summary>
    public required BilingualText istirahatDulu { get; init; }

    /// <summary>Format for the energy that an hour costs.</summary>
    public required BilingualText hourCost { get; init; }

    /// <summary>What the employer says if the player has too little energy for an hour.</summary>
    public required BilingualText terlaluLelah { get; init; }

    /// <summary>Format for the number of hours left.</summary>
    public required BilingualText hoursLeft { get; init; }

    /// <summary>Follows the name of the place in a message.</summary>
    public required BilingualText closed { get; init; }

    // Labels in the description of a job: of the pay and the energy, and of the required outfit.
    public required BilingualText perHour { get; init; }
    public required BilingualText dressCode { get; init; }

    /// <summary>Street with the schools, to which an employer sends a player whose stats are too low for the job.</summary>
    public required SceneData schoolStreet { get; init; }

    /// <summary>Follows the name of a school in the employer's answer while <see cref="schoolStreet"/> is locked.</summary>
    public required BilingualText opensSoon { get; init; }
}
