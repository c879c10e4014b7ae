/*
 * Puts costumes and titles on a player's heroes and takes them off again. A costume carries the
 * number of its hero, a hero the id of its title, and 0 means none in both. Each operation
 * finishes its checks before the first change, so a refusal leaves the account as it was.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class CostumeOperations
{
    /// <summary>Hero 0 takes the costume off.</summary>
    static CostumeEquipRes Wear(Call call, CostumeEquipReq request)
    {
        var costume = Owned(call, request.CostumeNo);
        var changed = new List<_COSTUME_INFO> { costume };
        if (request.UnitNo != 0)
        {
            var hero = call.Hero(request.UnitNo, ResultCode.eUNAVAILABLE_COSTUME_UNIT);
            var category = call.Tables.GetUnitTable(hero._nUnitId)!.unit_category_ID;
            // Costumes are linked to a hero's category, not to the single hero; one row with both
            // the category and the costume is enough.
            Refusal.Unless(
                call.Tables.GetCostumeLinkTableList()
                    .Exists(link => link.unit_category_id == category && link.GetCostumeIDList().Contains(costume.CostumeId)),
                ResultCode.eUNAVAILABLE_COSTUME_UNIT
            );
            // If hero 7 wears A and asks for B, A goes back to 0 and the answer holds B and A.
            // Without the last condition, a costume put on again would be listed twice.
            foreach (var old in call.Info._listCostumeInfo.Where(old => old.UnitNo == hero._nUnitNo && old != costume))
            {
                old.UnitNo = 0;
                changed.Add(old);
            }
        }
        // This also takes the costume from another hero, as it holds just one number.
        costume.UnitNo = request.UnitNo;
        return new CostumeEquipRes { Costume = changed };
    }

    static CostumeShowYnRes Show(Call call, CostumeShowYnReq request)
    {
        var costume = Owned(call, request.CostumeNo);
        costume.ShowYn = request.ShowYn;
        return new CostumeShowYnRes { Costume = costume };
    }

    /// <summary>Only one hero at a time wears a title.</summary>
    static EquipUnitTitleRes WearTitle(Call call, EquipUnitTitleReq request)
    {
        var hero = call.Hero(request.nEquipUnitNo, ResultCode.eTITLE_NOT_FOUND_UNIT);
        Refusal.Unless(call.Info._listAcquiredTitle.Contains(request.nEquipTitleID), ResultCode.eTITLE_NOT_FOUND_TITLE);
        // The matches are collected before they are cleared; a lazy query would find none when the
        // answer is built.
        var changed = call.Info._listUnitInfo.FindAll(other => other._nTitleId == request.nEquipTitleID && other != hero);
        foreach (var other in changed)
            other._nTitleId = 0;
        hero._nTitleId = request.nEquipTitleID;
        return new EquipUnitTitleRes { listUnitInfo = [hero, .. changed] };
    }

    static UnEquipUnitTitleRes TakeTitleOff(Call call, UnEquipUnitTitleReq request)
    {
        var hero = call.Hero(request.nUnEquipUnitNo, ResultCode.eTITLE_NOT_FOUND_UNIT);
        Refusal.Unless(hero._nTitleId == request.nUnEquipTitleID, ResultCode.eTITLE_NOT_FOUND_TITLE);
        hero._nTitleId = 0;
        return new UnEquipUnitTitleRes { nUnEquipUnitNo = hero._nUnitNo, nUnEquipTitleID = request.nUnEquipTitleID };
    }

    static _COSTUME_INFO Owned(Call call, long no) =>
        call.Info._listCostumeInfo.Find(costume => costume.CostumeNo == no)
        ?? throw new Refusal(ResultCode.eINVALID_COSTUME_NUMBER);
}
