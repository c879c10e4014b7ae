/*
 * Checks how the tactics for matches between players are read from their stored text and written
 * back. Read applies a text on top of the defaults, Text builds one with places for extra parts,
 * and the results are compared field by field or through OutData. The texts are written with
 * single quotes, which Read turns into double ones.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class TacticsTests
{
    /// <summary>
    /// The defaults come first, so whatever a text leaves out keeps its default value.
    /// </summary>
    static PVP_TacticsData Read(string text)
    {
        var tactics = new PVP_TacticsData();
        tactics.SetDefault();
        tactics.SetData(text.Replace('\'', '"'));
        return tactics;
    }

    /// <summary>
    /// The hero part follows another field directly and so must begin with a comma.
    /// </summary>
    static string Text(string hero = "", string sequence = "", string id = "2") =>
        $"{{'Main':{{'id':{id},'BasicAI':{{'RemainTime':5.9,'PriorityIdx':'1,0,2,3,9'{hero}}},'SkillSeq':{{{sequence}}}}}}}";

    [Fact]
    public void TheDefaultsAreWrittenInTheStoredFormat()
    {
        const string condition = "{'Enable':false,'Type':'0,0,0,0','Value':'0,0,0,0'}";
        var heroes = Enumerable
            .Range(1, 4)
            .Select(n => $"'UnitSkillControlData_{n}':{{'Main':{condition},'Sub':{condition},'SkillPriorityIdx':0}}");
        var steps = Enumerable.Range(0, 6).Select(i => $"'Seq_{i + 1}':'0,{i},3'");
        Assert.Equal(
            $"{{'Main':{{'id':0,'BasicAI':{{'RemainTime':3,'PriorityIdx':'0,1,2,3',{string.Join(',', heroes)}}},"
                + $"'SkillSeq':{{'ApplyType':0,{string.Join(',', steps)}}}}}}}",
            Read("").OutData().Replace('"', '\'')
        );
    }

    /// <summary>
    /// The id 300 wraps round to 44, as in a byte, 5.9 loses its fraction, and the fifth priority
    /// is dropped. The value 60 exceeds its limit and clears its condition, while 50 stays. In the
    /// steps a time of 9 becomes 5 and 0 becomes 1; Seq_5 gives only its switch and keeps the
    /// default skill 4 and time 3.
    /// </summary>
    [Fact]
    public void ATextIsReadWithinItsLimitsAndComesBackTheSame()
    {
        var tactics = Read(
            Text(
                ",'UnitSkillControlData_4':{'Sub':{'Enable':true,'Type':'2,2,0,0','Value':'60,50,0,0'},'SkillPriorityIdx':1}",
                "'ApplyType':2,'Seq_3':'1,7,9','Seq_4':'1,2,0','Seq_5':'1'",
                id: "300"
            )
        );
        Assert.Equal((44, 5), (tactics.id, tactics.basicAIData.skillRemainTime));
        Assert.Equal([1, 0, 2, 3], tactics.basicAIData.unitCollectSkillPriorityIndex);
        var condition = tactics.basicAIData.GetUnitSkillUseControlData(ETeamSlotType.TeamSlot_TagForLeader)!.skillCondition_Sub;
        Assert.Equal([0, 50, 0, 0], condition.conditionValue);
        Assert.Equal(SkillUseConditionType.None, condition.conditionType[0]);
        Assert.Equal(
            [(7, 5), (2, 1), (4, 3)],
            tactics.skillSequenceData.sequenceList.Where(s => s.isEnable).Select(s => ((int)s.skillArrayType, s.skillRemainTime))
        );

        var copy = Read(tactics.OutData());
        // IsExistsData answers true for a difference. The last check also shows that SetData
        // copies the steps: were they shared, both sides would change alike and the answer would
        // stay false.
        Assert.False(copy.IsExistsData(tactics));
        copy.SetData(tactics, true);
        copy.skillSequenceData.sequenceList[0].isEnable = true;
        Assert.True(copy.IsExistsData(tactics));
    }

    public static TheoryData<string> Damaged =>
        [
            "{'Main':",
            "[]",
            "{'Main':{'id':1}}",
            Text(id: "'two'"),
            Text(sequence: "'ApplyType':3"),
            Text(sequence: "'Seq_1':'1,11,3'"),
            Text(sequence: "'Seq_1':'1,x,3'"),
            Text(sequence: "'Seq_1':'1,99999999999,3'"),
            Text(sequence: "'Seq_1':null"),
            Text(",'UnitSkillControlData_1':{'SkillPriorityIdx':7}"),
            Text(",'UnitSkillControlData_1':{'Main':{'Type':'13','Value':'1'}}"),
            Text(",'UnitSkillControlData_1':{'Main':{'Type':'1,2','Value':'1'}}"),
        ];

    /// <summary>
    /// One bad field discards the whole text. Those built by Text carry the id 2 and other values
    /// that differ from the defaults, so a half-read text would be noticed.
    /// </summary>
    [Theory]
    [MemberData(nameof(Damaged))]
    public void ADamagedTextGivesTheDefaults(string text) => Assert.Equal(Read("").OutData(), Read(text).OutData());
}
