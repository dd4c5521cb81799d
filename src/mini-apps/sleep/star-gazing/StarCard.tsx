import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, { FadeOutDown } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DUR, EASE_OUT, enterUp, IconButton, radius, space, T, useArea, useTheme } from '@/kit';
import { CONSTELLATIONS } from './constellations';
import { STAR_COLOUR_NAMES } from './data';
import { NOTES } from './notes';
import { STARS } from './sky';

/** `fresh` is a star that was found just now. */
export type StarSelection = { i: number; fresh: boolean };

/** The sleep timer has the lower left corner. */
const ABOVE_TIMER = 48;

export function StarCard({ star: { i, fresh }, onClose }: { star: StarSelection; onClose: () => void }) {
  const theme = useTheme();
  const { height } = useArea();
  const { bottom } = useSafeAreaInsets();
  const { name, con, mag, cls } = STARS[i];
  const figure = CONSTELLATIONS[con];
  const known = NOTES[name];
  return (
    <Animated.View
      entering={enterUp()}
      exiting={FadeOutDown.duration(DUR.exit).easing(EASE_OUT)}
      style={[
        styles.card,
        { maxHeight: 0.5 * height, bottom: Math.max(bottom, ABOVE_TIMER), backgroundColor: theme.surface, borderColor: theme.line },
      ]}
    >
      <ScrollView bounces={false} showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        <View style={styles.head}>
          <View style={styles.words}>
            <View style={styles.title}>
              <T variant="title">{name}</T>
              {fresh && (
                <T variant="label" color={theme.accent}>
                  New
                </T>
              )}
            </View>
            <T variant="caption" dim>
              {figure.id === 'solo' ? figure.meaning : `${figure.name} · ${figure.meaning}`}
            </T>
          </View>
          <IconButton icon="close" label="Close star card" size={36} color={theme.textDim} onPress={onClose} />
        </View>
        <View style={styles.facts}>
          <Fact label="Brightness" value={`mag ${mag.toFixed(1).replace('-', '−')}`} />
          <Fact label="Colour" value={STAR_COLOUR_NAMES[cls]} />
          {known && <Fact label="Distance" value={`${known.ly < 20 ? known.ly : Math.round(known.ly).toLocaleString()} ly`} />}
        </View>
        <T variant="caption">{known?.note ?? figure.story}</T>
      </ScrollView>
    </Animated.View>
  );
}

function Fact({ label, value }: { label: string; value: string }) {
  const theme = useTheme();
  return (
    <View accessible accessibilityLabel={`${label} ${value}`} style={[styles.fact, { backgroundColor: theme.surface2 }]}>
      <T variant="caption" size={11} dim>
        {label}
      </T>
      <T variant="label">{value}</T>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    left: space.md,
    right: space.md,
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
  },
  content: { padding: space.lg, gap: space.md },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.sm },
  words: { flex: 1, gap: 2 },
  title: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.sm },
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  fact: { borderRadius: radius.sm, paddingHorizontal: space.sm, paddingVertical: space.xs },
});
