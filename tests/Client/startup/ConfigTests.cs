/*
 * Parses one small configuration with unknown, missing and doubled entries, and checks the
 * defaults and which settings become active.
 */
using System.Xml.Linq;
using Kestrin.Data;

namespace Kestrin.Client.Tests;

public class ConfigTests
{
    [Fact]
    public void A_configuration_names_its_active_setting()
    {
        var config = SettingConfigScript.ParsingConfigXML(
            XElement.Parse(
                """
                <config>
                  <gameVersion value="1.2.3" /><select_server value="Live" /><unknown value="5" />
                  <settings><type value="DEV" /></settings>
                  <settings>
                    <type value="Live" /><maintenance value="true" /><networkTimeout value="500" /><coupon value="False" />
                    <maintenanceMsg_Korean value="{0}" /><maintenanceMsg_Dutch value="nee" />
                    <maintenanceSkip pid="7" /><maintenanceSkip /><maintenanceSkip pid="8" />
                  </settings>
                  <settings><type value="Live" /></settings>
                </config>
                """
            )
        );
        // No element gives cacheMemory, so 800 is its default, and <unknown> is passed over. All
        // three settings count, though two share a type.
        Assert.Equal(("1.2.3", 800, 3), (config.gameVersion, config.cacheMemory, config.settings.Count));
        // The first "Live" block wins; the empty second one would have lost the timeout of 500.
        var active = config.ActiveSetting!;
        Assert.Equal((true, 500, false, true), (active.maintenance, active.networkTimeout, active.coupon, active.notice));
        Assert.Equal(("{0}", 16), (active.maintenanceMsg[(int)Language.Korean], active.maintenanceMsg.Length));
        // The entry without a pid is left out, not kept as a blank.
        Assert.Equal(["7", "8"], active.maintenanceSkipPID);
    }
}
