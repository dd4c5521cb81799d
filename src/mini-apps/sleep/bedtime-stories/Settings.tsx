/*
 * Builds the settings panel of the bedtime stories: a type sample on top, then controls for type,
 * page, light, pace and sound, and last the `sleep` node handed in from outside. Every control is
 * driven by the saved record: it shows a value from `saved` and writes back through `set`, which
 * changes one field and keeps the others. Nothing is held in local state, so the sample redraws
 * from the same record that the controls have just changed.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { radius, Segmented, Slider, space, T, useTheme } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { useFontScale } from '@/platform/fontScale';
import { AmbientSettings } from '../mode/AmbientSettings';
import { SERIF, typeOf } from './pages';
import { type BedtimeStoriesState, PACE_SPEEDS, STORY_SOUNDS, useSaved } from './record';

/**
 * The record keeps a boolean, not these names: `serif: true` shows as 'serif', and on the way back
 * any value but 'serif' is saved as false.
 */
const FONTS = [
  { value: 'serif', label: 'Book serif' },
  { value: 'sans', label: 'Clean sans' },
];
/**
 * Each value has to be a key of LINE_SPACING, because `typeOf` looks the line height up by it:
 * size 19 with 'comfy' gives 19 × 1.7 = 32.3, rounded to 32.
 */
const SPACINGS = [
  { value: 'snug', label: 'Snug' },
  { value: 'comfy', label: 'Comfy' },
  { value: 'airy', label: 'Airy' },
] as const;
/**
 * The values are keys of PAGES and are saved as they stand, so renaming one here means renaming it
 * there too.
 */
const THEMES = [
  { value: 'night', label: 'Lamplight' },
  { value: 'ember', label: 'Ember' },
  { value: 'paper', label: 'Paper' },
] as const;
/**
 * What is saved is the index, and the label is one higher: the first choice on a fresh record is
 * index 1, shown as "2", which scrolls 10 points a second.
 */
const PACES = PACE_SPEEDS.map((_, value) => ({ value, label: String(value + 1) }));

/** How the page looks, scrolls and sounds. `sleep` are the settings of the sleep mode. */
export function Settings({ sleep }: { sleep: ReactNode }) {
  const [saved, save] = useSaved();
  // Merges into the state that `save` passes in rather than the one of this render, so an older
  // render cannot put back a field that has changed since.
  const set = (change: Partial<BedtimeStoriesState>) => save((saved) => ({ ...saved, ...change }));
  return (
    <View style={styles.settings}>
      <TypeSample {...typeOf(saved)} />
      <Labelled label="Text size">
        <View style={styles.sizes}>
          <T dim style={{ fontFamily: SERIF, fontSize: 14 }}>
            A
          </T>
          <Slider
            label="Text size"
            min={15}
            max={27}
            step={1}
            value={saved.size}
            onChange={(size) => set({ size })}
            style={styles.slider}
          />
          <T dim style={{ fontFamily: SERIF, fontSize: 24, lineHeight: 30 }}>
            A
          </T>
        </View>
      </Labelled>
      <Segmented options={FONTS} value={saved.serif ? 'serif' : 'sans'} onChange={(font) => set({ serif: font === 'serif' })} />
      <Choice label="Line spacing" options={SPACINGS} value={saved.spacing} onChange={(spacing) => set({ spacing })} />
      <Choice label="Page" options={THEMES} value={saved.theme} onChange={(theme) => set({ theme })} />
      <T variant="caption" faint>
        Ember is the dimmest page, for the last few minutes before sleep.
      </T>
      <Labelled label="Dimmer">
        <Slider label="Screen dimmer" max={0.6} value={saved.dim} onChange={(dim) => set({ dim })} />
      </Labelled>
      <Choice label="Auto-scroll pace" options={PACES} value={saved.speed} onChange={(speed) => set({ speed })} />
      <AmbientSettings
        options={STORY_SOUNDS}
        value={saved.ambient}
        onChange={(ambient) => set({ ambient })}
        volume={saved.vol}
        onVolume={(vol) => set({ vol })}
      />
      {sleep}
    </View>
  );
}

const Labelled = ({ label, children }: { label: string; children: ReactNode }) => (
  <View>
    <T variant="label" dim>
      {label}
    </T>
    {children}
  </View>
);

type TypeSampleProps = { fontFamily: string; fontSize: number; lineHeight: number };

/**
 * Height of the sample's text area before the font scale is applied.
 */
const SAMPLE = 124;

/** Shows at once what a choice does to the page. It keeps its height, or the slider below would move away under the finger. */
function TypeSample(type: TypeSampleProps) {
  const theme = useTheme();
  const scale = useFontScale();
  // Whole lines only, so that none is cut through: size 27 'airy' has a line height of 53, and 124
  // / 53 leaves 2. The result must not reach 0, which React Native takes as "no limit"; even size
  // 40 'airy', at 78, still leaves 1.
  const lines = Math.floor(SAMPLE / type.lineHeight);
  return (
    <View style={[styles.sample, { height: SAMPLE * scale + 2 * space.md, backgroundColor: theme.surface2, borderColor: theme.line }]}>
      <T numberOfLines={Math.min(3, lines)} style={type}>
        The lamp hummed, the fog breathed against the glass, and the pages turned slowly.
      </T>
    </View>
  );
}

/**
 * `sample` has no vertical padding: its height already includes twice `space.md`, and centring
 * shares that out above and below.
 */
const styles = StyleSheet.create({
  settings: { gap: space.lg },
  sizes: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  slider: { flex: 1 },
  sample: { justifyContent: 'center', paddingHorizontal: space.lg, borderRadius: radius.md, borderWidth: StyleSheet.hairlineWidth },
});
