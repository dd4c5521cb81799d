/*
 * Gallery sections for buttons, icons and pressable surfaces. Each lays out its controls in
 * wrapping lines and takes colours from useTheme, so the same section can be drawn under different
 * looks. Only the section with the presses keeps state, a counter that shows whether a tap
 * arrived.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, IconButton } from '@/kit/controls/Button';
import { GLYPHS } from '@/kit/controls/glyphs';
import { Icon } from '@/kit/controls/Icon';
import { T } from '@/kit/controls/T';
import { Tap, TapHighlight } from '@/kit/controls/Tap';
import { layout, radius, useTheme } from '@/kit/look/theme';

export function Buttons() {
  const theme = useTheme();
  // The variants run down and the sizes across: small with an icon in front, the default, and
  // large with an icon behind. Below come the special states. The long label with `full` shows
  // what happens to text that does not fit. None of these buttons has an onPress, as only their
  // looks matter here.
  return (
    <View style={styles.section}>
      {(['primary', 'secondary', 'tertiary'] as const).map((variant) => (
        <View key={variant} style={styles.line}>
          <Button label="Begin" variant={variant} size="sm" icon="play" />
          <Button label="Begin" variant={variant} />
          <Button label="Next" variant={variant} size="lg" iconRight="arrow-right" />
        </View>
      ))}
      <View style={styles.line}>
        <Button label="Waiting" loading />
        <Button label="Not now" disabled />
        <Button label="Sea" color={theme.teal} />
      </View>
      <Button label="A label that is much longer than the button can ever show on a phone" icon="leaf" full />
      <View style={styles.line}>
        <IconButton icon="close" label="Close" />
        <IconButton icon="heart-outline" label="Add to favourites" bg={theme.surface2} />
        <IconButton icon="heart" label="Remove from favourites" bg={theme.surface2} color={theme.rose} size={36} />
        <IconButton icon="pause" label="Pause" bg={theme.accent} color={theme.onAccent} size={52} />
        <IconButton icon="restart" label="Restart" disabled />
      </View>
    </View>
  );
}

/**
 * Split at single spaces, so an extra space would add an empty name. The names serve as React keys
 * and must not repeat.
 */
const SAMPLES = 'close check chevron-right meditation weather-night heart-outline moon-waning-crescent water-outline leaf sheep'.split(' ');

export function Icons() {
  const theme = useTheme();
  // The first line leaves size and colour to the defaults of Icon, the second sets both. It goes
  // through the keys of GLYPHS, so a newly added glyph turns up here by itself.
  return (
    <View style={styles.section}>
      <View style={styles.line}>
        {SAMPLES.map((name) => (
          <Icon key={name} name={name} />
        ))}
      </View>
      <View style={styles.line}>
        {Object.keys(GLYPHS).map((name) => (
          <Icon key={name} name={name} size={24} color={theme.accent} />
        ))}
      </View>
    </View>
  );
}

/**
 * Both active surfaces raise the same counter, each through an updater function, so quick taps in
 * a row are all counted. The disabled one has no handler, and the number must stay as it is when
 * it is tapped.
 */
export function Presses() {
  const theme = useTheme();
  const [count, setCount] = useState(0);
  return (
    <View style={styles.section}>
      <T dim>Tapped {count} times</T>
      <View style={styles.line}>
        <Tap accessibilityLabel="Tap" onPress={() => setCount((n) => n + 1)} style={[styles.box, { backgroundColor: theme.surface }]}>
          <T>Tap</T>
        </Tap>
        <Tap accessibilityLabel="Disabled" disabled style={[styles.box, { backgroundColor: theme.surface }]}>
          <T>Disabled</T>
        </Tap>
        <TapHighlight
          accessibilityLabel="Highlight"
          onPress={() => setCount((n) => n + 1)}
          style={[styles.box, { backgroundColor: theme.surface }]}
        >
          <T>Highlight</T>
        </TapHighlight>
      </View>
    </View>
  );
}

/**
 * The hidden overflow cuts whatever is drawn inside a box to its rounded corners.
 */
const styles = StyleSheet.create({
  section: { paddingHorizontal: layout.gutter, gap: 12 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  box: { padding: 20, borderRadius: radius.md, overflow: 'hidden' },
});
