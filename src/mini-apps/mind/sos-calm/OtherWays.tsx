/*
 * Lists links to other mini-apps in a row that scrolls sideways. Ids from the script are looked up
 * in the catalogue, and a tap opens the app through the `unhurried` wrapper.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { APP_BY_ID } from '@/catalog';
import { Icon, layout, radius, space, T, Tap } from '@/kit';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { openApp } from '@/play/open';
import { ACCENT, SURFACE } from './look';
import { LINKS } from './script';

/** Mini-apps that help in the same moment. */
export function OtherWays() {
  const unhurried = useUnhurriedPress();
  // An id that the catalogue lacks becomes an empty list, which `flatMap` drops; the others keep
  // their order.
  const apps = LINKS.flatMap((id) => APP_BY_ID[id] ?? []);
  // No heading over an empty row.
  if (apps.length === 0) return null;
  return (
    <View style={styles.ways}>
      <T variant="title" accessibilityRole="header">
        Other ways
      </T>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.row} contentContainerStyle={styles.chips}>
        {apps.map(({ id, title, icon }) => (
          <Tap
            key={id}
            onPress={unhurried(() => openApp(id, 'link'))}
            accessibilityRole="link"
            accessibilityLabel={`Open ${title}`}
            style={styles.chip}
          >
            <Icon name={icon} size={16} color={ACCENT} />
            <T variant="caption">{title}</T>
          </Tap>
        ))}
      </ScrollView>
    </View>
  );
}

/**
 * The row's negative margin cancels the gutter of the column around it, and the same padding
 * inside puts the first chip back in line with the text.
 */
const styles = StyleSheet.create({
  ways: { alignSelf: 'stretch', gap: space.md },
  row: { marginHorizontal: -layout.gutter }, // to the edges of the screen, where the chips come from
  chips: { gap: space.sm, paddingHorizontal: layout.gutter },
  chip: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    borderRadius: radius.md,
    backgroundColor: SURFACE,
  },
});
