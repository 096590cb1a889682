using environment;
using localization;

namespace minigame;

/// <summary>What all work has in common, as authors wrote it down.</summary>
public sealed class WorkData
{
    public required string name { get; init; }
    public required Sound minigameSong { get; init; }

    /// <summary>What she can ask of a keeper.</summary>
    public required Wording kerja { get; init; }
    public required Wording mulaiKerja { get; init; }
    public required Wording sedangBekerja { get; init; }
    public required Wording istirahat { get; init; }

    /// <summary>On the button with which she stops for a while.</summary>
    public required Wording istirahatDulu { get; init; }

    /// <summary>With the energy that an hour takes.</summary>
    public required Wording hourCost { get; init; }

    /// <summary>What she hears when she comes with too little energy for an hour.</summary>
    public required Wording terlaluLelah { get; init; }

    /// <summary>With the number of hours that are left.</summary>
    public required Wording hoursLeft { get; init; }

    /// <summary>After the name of the place.</summary>
    public required Wording closed { get; init; }

    public required Wording perHour { get; init; }
    public required Wording dressCode { get; init; }

    /// <summary>Where she is taught what a job asks for.</summary>
    public required SceneData schoolStreet { get; init; }

    /// <summary>Behind the name of a school, as long as she cannot go there.</summary>
    public required Wording opensSoon { get; init; }
}
