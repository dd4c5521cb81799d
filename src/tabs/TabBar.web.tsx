import createIconSet from '@expo/vector-icons/createIconSet';
import { Tabs } from 'expo-router';
import type { ComponentProps } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { tabIcons } from '@/generated/icons';
import { fonts, T, useTheme } from '@/kit';
import { TABS } from './tabs';

const TabIcon = createIconSet(tabIcons, 'material-symbols', require('../../assets/fonts/tabIcons.ttf'));

/** The browser's twin of Android's bottom bar. */
export function TabBar() {
  const theme = useTheme();
  return (
    <Tabs
      screenOptions={{ headerShown: false, sceneStyle: { backgroundColor: theme.bg } }}
      tabBar={({ state, navigation }) => (
        <View role="navigation">
          <View style={[styles.bar, { backgroundColor: theme.surface }]} role="tablist">
            {TABS.map((tab) => {
              const index = state.routes.findIndex((route) => route.name === tab.name);
              const route = state.routes[index];
              return (
                <Item
                  key={tab.name}
                  tab={tab}
                  selected={state.index === index}
                  onPress={() => {
                    const event = navigation.emit({ type: 'tabPress', target: route.key, canPreventDefault: true });
                    if (!event.defaultPrevented) navigation.navigate(route.name, route.params);
                  }}
                />
              );
            })}
          </View>
        </View>
      )}
    >
      {TABS.map((tab) => (
        <Tabs.Screen key={tab.name} name={tab.name} options={{ title: tab.label }} />
      ))}
    </Tabs>
  );
}

type ItemProps = { tab: (typeof TABS)[number]; selected: boolean; onPress: ComponentProps<typeof Pressable>['onPress'] };

function Item({ tab, selected, onPress }: ItemProps) {
  const theme = useTheme();
  return (
    <Pressable role="tab" aria-selected={selected} aria-label={tab.label} onPress={onPress} style={styles.item}>
      <View style={[styles.pill, selected && { backgroundColor: theme.accentSoft }]}>
        <TabIcon name={tab.icon} size={24} color={selected ? theme.accent : theme.textDim} aria-hidden />
      </View>
      <T color={selected ? theme.text : theme.textDim} style={styles.label}>
        {tab.label}
      </T>
    </Pressable>
  );
}

// The sizes of Material's navigation bar.
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', height: 80 },
  item: { flex: 1, alignItems: 'center', paddingTop: 12, gap: 4 },
  pill: { width: 64, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  label: { fontFamily: fonts.medium, fontSize: 12, lineHeight: 16 },
});
