using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>One server environment of the configuration file; fields are called as in the file.</summary>
public sealed class FSetting
{
    public const string NoAddress = "No Adress";

    public string type = "DEV",
        halvornZone = "dev";
    public string serverAddress = NoAddress;

    public bool maintenance;

    /// <summary>The end of the maintenance: year-month-day-hour-minute.</summary>
    public string maintenanceUTC0 = "0000-00-00-00-00";

    /// <summary>By <see cref="Language"/>, with {0} hours and {1} minutes.</summary>
    public string?[] maintenanceMsg = new string?[(int)Language.Russian + 1];

    /// <summary>Players who are let in all the same.</summary>
    public List<string> maintenanceSkipPID = [];

    public bool inviteReward = true,
        notice = true,
        promotion = true,
        coupon = true,
        gameReview = true,
        localpush = true;
    public bool useLog,
        checkCountryCode = true,
        checkPatch,
        visibleClauseButton = true,
        addVAT = true;

    public int networkRetryCount = 5;
    public int networkTimeout = 10000; // milliseconds
    public bool enableMaxIdleTime;

    /// <summary>There are voices.</summary>
    public bool enableLanguage;
}
