using Kestrin.Client.CashStore;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;
using PackageScene = Kestrin.Client.CashStore.PackageProduct.Ctrl.MainCtrl;

namespace Kestrin.Client.Lobby;

/// <summary>
/// Offers that the lobby shows by itself: those that <see cref="LobbyMenuData.lobbyPackage"/> lists, in turn over several starts
/// of the game, and at most so many after a login as the tables allow.
/// </summary>
public sealed partial class UISystemMessageManager
{
    const int MostPerLogin = 79; // row of the table of definitions

    /// <summary>What may be offered, and what it takes.</summary>
    static readonly Dictionary<ePackageCate, Func<bool>> offers = new()
    {
        [ePackageCate.PACKAGE_FIRST_BUY] = () =>
            IsNotBought(ePackageCate.PACKAGE_FIRST_BUY) && Player.playerSceneData.IsNormalStageAllClear(FirstTheme),
        [ePackageCate.PACKAGE_SKILL] = () =>
            IsNotBought(ePackageCate.PACKAGE_SKILL) && Player.netPlayerData.unitDatas.Values.Any(unit => unit.unitGrade >= 4),
        [ePackageCate.PACKAGE_EVENT] = () => IsNotBought(ePackageCate.PACKAGE_EVENT),
        [ePackageCate.PACKAGE_LEVEL_FIVE] = () => IsNotBought(LevelPackage),
        [ePackageCate.PACKAGE_SPECIAL_SALE] = () => true,
        [ePackageCate.PACKAGE_TOP_10] = () => true,
    };

    const int FirstTheme = 10000;

    List<ePackageCate> enablePackageList = [];
    int packageNoticeNo;
    ePackageCate? shownOffer;

    static FClientSaveData Settings => UClientGameDataUtil.clientData;

    static ePackageCate LevelPackage =>
        Player.netPlayerData.userLevel switch
        {
            >= 30 => ePackageCate.PACKAGE_LEVEL_TWENTY_FIVE,
            >= 25 => ePackageCate.PACKAGE_LEVEL_TWENTY,
            >= 20 => ePackageCate.PACKAGE_LEVEL_FIFTEEN,
            >= 10 => ePackageCate.PACKAGE_LEVEL_TEN,
            _ => ePackageCate.PACKAGE_LEVEL_FIVE,
        };

    static bool IsNotBought(ePackageCate package) =>
        Player.netPlayerData.packageProductInfoList.Find(info => info.GoodsId == (int)package) is { } record
            ? record.BuyCount == 0
            : !Player.netPlayerData.purchasedPackageProductList.Contains(package);

    static List<ePackageCate> EnableNotiPackage() =>
        [
            .. GetLobbyMenuData()
                .lobbyPackage.Skip(Settings.lobbyPackageShowIndex)
                .Cast<ePackageCate>()
                .Where(package =>
                    offers.TryGetValue(package, out var isFitting) && Packages.ClosedOn(package) != Packages.Today && isFitting()
                ),
        ];

    static int GetEnableNotiPackageIndex(ePackageCate category) => Array.IndexOf(GetLobbyMenuData().lobbyPackage, (int)category);

    bool IsPackageStep => currentShowType is >= ESystemType.PackageProductFirstPayment and <= ESystemType.Package10Day;

    /// <summary>Opens the window of the next offer, which moves the queue on when it closes. False when there is none now.</summary>
    bool ShowPackage()
    {
        if (
            !isLobyyCall
            || Player.IsCashProductOff
            || packageNoticeNo >= enablePackageList.Count
            || Settings.lobbyPackageShowCount >= Tables.GetDefineTableValue((DEFINE_VALUE)MostPerLogin)
        )
            return false;
        var package = enablePackageList[packageNoticeNo++];
        shownOffer = package;
        Settings.lobbyPackageShowCount++;
        Settings.lobbyPackageShowIndex = (GetEnableNotiPackageIndex(package) + 1) % GetLobbyMenuData().lobbyPackage.Length;
        UClientGameDataUtil.SaveClientData();
        StartTask(
            OpenWindowScene(
                UGameStatices.CONST_PackageProduct,
                UGameStatices.CONST_TAG_PackageProduct,
                then: ctrl =>
                {
                    var window = (PackageScene)ctrl;
                    if (Player.loadingToNextSceneMode == ESceneModeType.Scene_Lobby)
                        window.MakeContent(package == ePackageCate.PACKAGE_LEVEL_FIVE ? LevelPackage : package, false);
                    else
                    {
                        shownOffer = null;
                        window.DestroyScene();
                    }
                }
            )
        );
        return true;
    }

    /// <summary>The window of an offer was closed. What the lobby has offered by itself it doesn't offer again today.</summary>
    public void MoveNextStep_PackageProduct()
    {
        if (shownOffer is not { } offer)
            return;
        shownOffer = null;
        Packages.ClosedOn(offer) = Packages.Today;
        UClientGameDataUtil.SaveClientData();
        if (IsPackageStep)
            MoveNextStep(currentShowType);
    }
}
