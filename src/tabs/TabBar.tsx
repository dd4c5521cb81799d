import { NativeTabs } from 'expo-router/unstable-native-tabs';
import { useTheme } from '@/kit';
import { TABS } from './tabs';

/** The five tabs under the phone's own bottom bar. */
export function TabBar() {
  const theme = useTheme();
  return (
    <NativeTabs
      backgroundColor={theme.surface}
      indicatorColor={theme.accentSoft}
      // What has no colour here takes the phone's, which may be made for the other theme.
      iconColor={{ default: theme.textDim, selected: theme.accent }}
      labelStyle={{ default: { color: theme.textDim }, selected: { color: theme.text } }}
      labelVisibilityMode="labeled"
    >
      {TABS.map((tab) => (
        <NativeTabs.Trigger key={tab.name} name={tab.name}>
          <NativeTabs.Trigger.Label>{tab.label}</NativeTabs.Trigger.Label>
          <NativeTabs.Trigger.Icon md={tab.icon} sf={tab.symbol} />
        </NativeTabs.Trigger>
      ))}
    </NativeTabs>
  );
}
