/*
 * A screen for looking at the controls by eye. The route parameters choose what it shows: without
 * a known section it lists links to all of them, otherwise it draws the section once for each
 * look, or for one look only.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Group, Row } from '@/kit/controls/rows';
import { T } from '@/kit/controls/T';
import { useScreenBottomPad, useTopPad } from '@/kit/frame/insets';
import { skinFrom } from '@/kit/look/skin';
import { SkinContext, type Theme, themes, useAppTheme } from '@/kit/look/theme';
import { SECTIONS } from './sections';

/**
 * The type admits undefined because the key comes from the address and may match nothing. Two
 * looks are plain themes; the other two are derived from a background, an accent colour and a base
 * theme.
 */
const looks: Record<string, Theme | undefined> = {
  dark: themes.dark,
  light: themes.light,
  night: skinFrom(['#0E1020', '#3B4170'], '#8EC5FF', themes.dark),
  sand: skinFrom('#F4E4C1', '#C49A5C', themes.light),
};

/**
 * Every control of the kit in four looks. /gallery lists the sections, /gallery?section=rows shows one,
 * /gallery?section=rows&look=night shows it in one look.
 */
export default function Gallery() {
  const { section = '', look } = useLocalSearchParams<{ section?: string; look?: string }>();
  const theme = useAppTheme();
  const top = useTopPad();
  const bottom = useScreenBottomPad();
  // An unknown name gives undefined, and the list of sections appears instead.
  const Section = SECTIONS[section];
  // Each look wraps its own instance of the section, so state such as a counter is separate in
  // each. The background behind them takes the colour of the chosen look, or of the app theme if
  // there is none.
  return (
    <ScrollView
      style={{ backgroundColor: (look && looks[look]?.bg) || theme.bg }}
      contentContainerStyle={{ paddingTop: top, paddingBottom: bottom }}
    >
      {Section ? (
        Object.keys(looks)
          .filter((name) => !look || name === look)
          .map((name) => (
            <SkinContext key={name} value={looks[name]}>
              <View style={[styles.look, { backgroundColor: looks[name]?.bg }]}>
                <T variant="label" faint style={styles.name}>
                  {name}
                </T>
                <Section />
              </View>
            </SkinContext>
          ))
      ) : (
        <Group header="Sections">
          {Object.keys(SECTIONS).map((key) => (
            <Row key={key} title={key} trailing="chevron" onPress={() => router.push(`/gallery?section=${key}`)} />
          ))}
        </Group>
      )}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  look: { paddingVertical: 16, gap: 16 },
  name: { paddingHorizontal: 20 },
});
