/*
 * Tests both ways to store an animation set: the binary file of AnimSetFile and the hand-written
 * XML or JSON of AnimSetText. FullSet builds a set with each kind of notify and gives their fields
 * numbered values, and Lines flattens a set into text so that two sets can be compared value by
 * value. The binary tests write a set, then read it back whole, cut or damaged. The text tests
 * parse two constants that describe the same set.
 */
using System.Collections;
using System.Numerics;
using System.Xml.Linq;

namespace Kestrin.Data.Tests;

public class AnimSetFileTests
{
    /// <summary>A set with every kind of notify, each field holding a value of its own.</summary>
    static AnimSetData FullSet()
    {
        var number = 0;
        // The kinds are sorted so that each gets the same numbers on every run. The query is lazy
        // and counts in a captured variable, so it must be run through once only, as the spread
        // into notifyList does.
        var notifies = NotifyKinds
            .Records.Keys.Order()
            .Select(kind =>
            {
                var notify = NotifyKinds.Create(kind)!;
                // notifyType is passed over and keeps what Create gave it, since a numbered text
                // there would no longer name the kind.
                foreach (var field in notify.GetType().GetFields().Where(f => f.Name != "notifyType"))
                    field.SetValue(notify, Value(field.FieldType, ++number));
                return notify;
            });
        return new()
        {
            unitTableID = 9171,
            regDateTime = new(2026, 1, 5, 12, 0, 0, DateTimeKind.Utc),
            count = 2,
            resourceCount = 1,
            resourceDataList = [new() { resourceType = "FXPath", resourcePath = "fx/flash" }],
            sequenceDataList =
            [
                new()
                {
                    name = "Idle",
                    linkAnimName = "Idle",
                    nextActionName = "Idle",
                    blendTime = .1f,
                    startMovable = true,
                },
                new()
                {
                    name = "Attack_01",
                    frameLength = 30,
                    notifyList = [.. notifies],
                },
            ],
        };
    }

    /// <summary>
    /// For number 7 this gives "text 7", false, 0.875 or 7, depending on the type. Enums get 1
    /// whatever the number. A type without a branch of its own ends up with an int, and SetValue
    /// throws if the field can't hold one, so such a field needs a new branch here.
    /// </summary>
    static object Value(Type type, int number) =>
        type == typeof(string) ? $"text {number}"
        : type == typeof(bool) ? number % 2 == 0
        : type == typeof(float) ? number / 8f
        : type == typeof(Quaternion) ? new Quaternion(number, 1, 2, 3)
        : type.IsEnum ? Enum.ToObject(type, 1)
        : number;

    /// <summary>All that a graph of records holds, a line a value.</summary>
    static IEnumerable<string> Lines(object value, string path) =>
        value switch
        {
            string or ValueType => [$"{path} = {value}"],
            IList list => list.Cast<object>()
                .SelectMany((item, i) => Lines(item, $"{path}[{i}]"))
                .Prepend($"{path}: {list.Count}"),
            _ => value
                .GetType()
                .GetFields()
                .SelectMany(f => Lines(f.GetValue(value) ?? "null", $"{path}.{f.Name}"))
                .Prepend($"{path} is {value.GetType().Name}"),
        };

    [Fact]
    public void ASetIsReadAsItWasWritten()
    {
        var set = FullSet();
        // Fails when a kind is added or lost, so that the change is noticed; the number then has
        // to follow.
        Assert.Equal(55, set.sequenceDataList[1].notifyList.Count);
        var read = AnimSetFile.Read(AnimSetFile.Write(set));
        Assert.NotNull(read);
        // The records are compared by their lines, not as objects, since the set read back is a
        // new graph. Each line starts with its path, so a difference tells which field it is in.
        Assert.Equal(Lines(set, "set"), Lines(read, "set"));
    }

    [Fact]
    public void ABrokenFileIsNoSet()
    {
        var bytes = AnimSetFile.Write(FullSet());
        // Tries the lengths 0, 97, 194 and so on. The whole file is never among them, so each
        // piece must be refused with null.
        for (var length = 0; length < bytes.Length; length += 97)
            Assert.Null(AnimSetFile.Read(bytes[..length]));
        // The fixed seed repeats the same damage, so a failure can be run again.
        var random = new Random(1);
        for (var i = 0; i < 2000; i++)
        {
            // Each round starts from an intact copy, so damage doesn't add up and at most one byte
            // differs.
            var damaged = (byte[])bytes.Clone();
            damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
            AnimSetFile.Read(damaged); // any answer will do, but no exception and no endless memory
        }
    }

    [Fact]
    public void ASetWithoutAListsItemsIsNoSet()
    {
        // The marks in the file for a reference to another record and for a null.
        const byte reference = 9,
            nothing = 10;
        var bytes = AnimSetFile.Write(new AnimSetData());
        var refused = 0;
        // Looks for a reference mark followed by four bytes of which the last three are zero, a
        // small little-endian number. Those five bytes become the single null mark: 9 7 0 0 0
        // turns into 10. The bound keeps the slice inside the file.
        for (var i = 0; i + 5 <= bytes.Length; i++)
            if (bytes[i] == reference && bytes[(i + 2)..(i + 5)].All(part => part == 0))
                refused += AnimSetFile.Read([.. bytes[..i], nothing, .. bytes[(i + 5)..]]) == null ? 1 : 0;
        // Other bytes may happen to look like a reference, so the test asks for a least number of
        // refusals, not an exact one.
        Assert.True(refused >= 2, $"{refused} refused");
    }

    const string Text = """
        <AnimSet>
          <AnimSequenceList>
            <AnimSequence Name="Attack_01" LinkAnimName="Swing" NextActionName="Idle" NextActionFrame="0" blendTime="0.1"
                          IsApplyRootMotion="True" frameLength="30" startActionState="2" startHittable="true" startMovable="False">
              <AnimNotifyList Count="1">
                <Notify NotifyType="UNotify_Hit" StartFrame="10" EndFrame="12" Priority="1" FarDistance="3" Angle="60"
                        targetType="Target_Our" hitDirFXPrefab="fx/flash"><Offset x="0" y="1" z="0.5"/></Notify>
                <Notify NotifyType="UNotify_RotateTarget" StartFrame="0" EndFrame="9" Priority="0" rotateType="Rotate_Reset"/>
              </AnimNotifyList>
            </AnimSequence>
          </AnimSequenceList>
          <PreLoad Count="1"><Resource Path="fx/flash" Type="FXPath"/></PreLoad>
        </AnimSet>
        """;

    /// <summary>
    /// Must describe the same set as Text, since the two are compared in full. A change to one
    /// needs the same change in the other.
    /// </summary>
    const string Json = """
        {"AnimSet": {
          "AnimSequenceList": {"Count": 1, "AnimSequence": [{"Name": "Attack_01", "LinkAnimName": "Swing", "NextActionName": "Idle",
            "NextActionFrame": 0, "blendTime": 0.1, "IsApplyRootMotion": true, "frameLength": 30, "startActionState": 2,
            "startHittable": true, "startMovable": false, "AnimNotifyList": {"Count": 2, "NotifyList": [
              {"NotifyType": "UNotify_Hit", "StartFrame": 10, "EndFrame": 12, "Priority": 1, "FarDistance": 3, "Angle": 60,
               "targetType": "Target_Our", "hitDirFXPrefab": "fx/flash", "Offset": {"x": 0, "y": 1, "z": 0.5}},
              {"NotifyType": "UNotify_RotateTarget", "StartFrame": 0, "EndFrame": 9, "Priority": 0, "rotateType": "Rotate_Reset"}]}}]},
          "PreLoad": {"Count": 1, "ResourceList": [{"Path": "fx/flash", "Type": "FXPath"}]}}}
        """;

    [Fact]
    public void ASetCanBeWrittenByHand()
    {
        var set = AnimSetText.FromXml(XElement.Parse(Text));
        var action = Assert.Single(set.sequenceDataList);
        Assert.Equal(
            ("Attack_01", "Swing", 30, true, true, false),
            (
                action.name,
                action.linkAnimName,
                action.frameLength,
                action.isApplyRootMotion,
                action.startHittable,
                action.startMovable
            )
        );
        var hit = Assert.IsType<NotifyHit>(action.notifyList[0]);
        // Some names change on the way in: the Offset element is spread over offsetY and offsetZ,
        // hitDirFXPrefab becomes hitDirFXPrefabName, and Target_Our is stored as the number 1.
        Assert.Equal(
            ("UNotify_Hit", 10, 12, 1, 3f, 60f, 1f, .5f, 1, "fx/flash"),
            (
                hit.notifyType,
                hit.startFrame,
                hit.endFrame,
                hit.priority,
                hit.FarDistance,
                hit.Angle,
                hit.offsetY,
                hit.offsetZ,
                hit.targetType,
                hit.hitDirFXPrefabName
            )
        );
        Assert.Equal(RotateType.Rotate_Reset, Assert.IsType<NotifyRotateTarget>(action.notifyList[1]).rotateType);
        Assert.Equal((1, "FXPath"), (set.resourceCount, set.resourceDataList[0].resourceType));

        // JSON has no reader of its own here: it is turned into XML first and then goes the same
        // way as Text.
        Assert.Equal(Lines(set, "set"), Lines(AnimSetText.FromXml(AnimSetText.JsonAsXml(Json, out _)), "set"));
    }

    [Theory]
    [InlineData("UNotify_Hit", "UNotify_Hti", "line 6: There is no notify 'UNotify_Hti'.")]
    [InlineData("FarDistance=", "FarDistanse=", "line 6: NotifyHit has no 'FarDistanse'.")]
    [InlineData("Target_Our", "Target_Us", "line 7: targetType can't be 'Target_Us'.")]
    public void AMistakeIsNamedWithItsLine(string right, string wrong, string message)
    {
        // Without SetLineInfo the elements carry no line numbers, and the messages couldn't name
        // one.
        var set = XElement.Parse(Text.Replace(right, wrong), LoadOptions.SetLineInfo);
        Assert.Equal(message, Assert.ThrowsAny<FormatException>(() => AnimSetText.FromXml(set)).Message);
    }
}
