/*
 * Lets one build a rhythm from four lengths, keep up to six of them and pick the scene. One stored
 * object holds the lengths, the scene and the presets. `CustomBreath` checks what it reads from
 * it, passes the parts down, and gets each change back through `change`, which merges it into the
 * store. The sliders hold a draft while a finger is on them, and the store changes on release.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Chip, fonts, haptics, radius, Slider, space, T, Tap, usePersistentState, useTheme } from '@/kit';
import { usePending } from '@/kit/controls/Slider';
import { within } from '@/kit/memory/likeness';
import { short } from '@/kit/numbers/short';
import { type BreathKind, DEFAULT_LABEL, secsLabel, simple } from '../breath/plan';
import { BreathApp } from '../host/BreathApp';
import { VIZ, VIZ_IDS, type VizId } from '../viz';

const ABOUT = 'A rhythm of your own: up to 12 seconds a phase, at least one in and one out. Save your favourites and pick any scene.';

const HELP = `The four sliders set how long you breathe in, hold, breathe out and rest. A hold at zero is skipped.

Starters give you a well-known rhythm to begin from. “Save current” keeps up to six of your own; a long press on one removes it.

Choose the scene that you like best. The preview behind the panel breathes your pattern as you change it.`;

/** Seconds in, held, out and held empty. 0 leaves a phase out. */
type Lengths = readonly [number, number, number, number];

/**
 * `viz` is a plain string, since a stored id need not be among the scenes of today. `isViz`
 * narrows it before use.
 */
type CustomPattern = { v: 1; p: Lengths; viz: string; presets: readonly Lengths[] };

const FIRST: CustomPattern = { v: 1, p: [4, 2, 6, 0], viz: 'orb', presets: [] };

const BREATH_STARTERS: readonly { name: string; p: Lengths }[] = [
  { name: 'Box', p: [4, 4, 4, 4] },
  { name: '4-7-8', p: [4, 7, 8, 0] },
  { name: 'Coherent', p: [5.5, 0, 5.5, 0] },
  { name: 'Calm', p: [4, 0, 6, 0] },
  { name: 'Triangle', p: [4, 4, 4, 0] },
];

/**
 * The order is that of `Lengths`: entry i gives the name and the lower bound for length i. Because
 * in and out start at 1, a breath lasts at least 2 seconds.
 */
const PHASES: readonly { kind: BreathKind; min: number }[] = [
  { kind: 'in', min: 1 },
  { kind: 'hold', min: 0 },
  { kind: 'out', min: 1 },
  { kind: 'rest', min: 0 },
];
const LONGEST_SECS = 12;
const MAX_PRESETS = 6;

/**
 * Takes unknown input, as it judges stored data. [4, 0, 6, 0] passes, while [0, 4, 4, 4] fails
 * because the breath in is below 1, and a list of three fails by its length.
 */
const isPattern = (p: unknown) =>
  Array.isArray(p) && p.length === PHASES.length && PHASES.every(({ min }, i) => within(min, LONGEST_SECS)(p[i]));
/**
 * `isPattern` describes a single preset, not the list of them. The lengths in use and the scene
 * are checked in `CustomBreath`.
 */
const USABLE = { presets: isPattern };

/**
 * Arrays are equal by `===` only if they are the same object, so the lengths are compared one by
 * one. The half-second steps of the sliders are exact in floating point, so no tolerance is
 * needed.
 */
const same = (a: Lengths, b: Lengths) => a.every((secs, i) => secs === b[i]);
/**
 * `hasOwn` rather than `in`, so that an inherited name such as 'toString' doesn't count as a
 * scene.
 */
const isViz = (id: string): id is VizId => Object.hasOwn(VIZ, id);

export default function CustomBreath() {
  const [pattern, save] = usePersistentState('custom-breath', FIRST, USABLE);
  // An unusable stored pattern is replaced for display only. The store keeps it until new lengths
  // are chosen.
  const p = isPattern(pattern.p) ? pattern.p : FIRST.p;
  const viz = isViz(pattern.viz) ? pattern.viz : 'orb';
  // Merges into the newest state, not the one of this render, so that two quick changes don't undo
  // each other and fields not named stay as they are.
  const change = (changed: Partial<CustomPattern>) => save((now) => ({ ...now, ...changed }));
  // `previewKey` holds the lengths alone: '4,2,6,0' becomes '4,0,6,0' when the hold is switched
  // off, and the preview starts anew. Another scene leaves the key as it is.
  return (
    <BreathApp
      viz={viz}
      ambient="singing-bowl-drone"
      heading={`Custom · ${p.map(short).join('-')}`}
      about={ABOUT}
      help={HELP}
      build={() => simple(...p)}
      previewKey={p.join(',')}
      shaped
      extra={
        <View style={styles.options}>
          <Phases value={p} onChange={(p) => change({ p })} />
          <Starters value={p} onChange={(p) => change({ p })} />
          <Presets value={p} presets={pattern.presets} onChange={change} />
          <Visuals value={viz} onChange={(viz) => change({ viz })} />
        </View>
      }
    />
  );
}

type PatternProps = { value: Lengths; onChange: (p: Lengths) => void };

function Phases({ value, onChange }: PatternProps) {
  // `shown` is the draft under the finger and feeds the texts. The sliders themselves take the
  // stored `value`.
  const [shown, moves] = usePending(value, onChange);
  // `map` keeps the four places, but its type is a plain array of numbers, hence the cast. With
  // 4-2-6-0, place 1 and 0 seconds it gives 4-0-6-0.
  const withLength = (lengths: Lengths, at: number, secs: number) => lengths.map((now, i) => (i === at ? secs : now)) as unknown as Lengths;
  // A move builds on the draft, so the sum is right at each moment. A release builds on the stored
  // lengths, so it changes this one phase only.
  return (
    <>
      <T variant="label" dim>{`Your pattern · ${short(shown.reduce((sum, secs) => sum + secs))} s per breath`}</T>
      {PHASES.map(({ kind, min }, i) => (
        <View key={kind}>
          <View style={styles.row}>
            <T variant="bodyStrong" style={styles.wide}>
              {DEFAULT_LABEL[kind]}
            </T>
            <T style={styles.length}>{shown[i] === 0 ? 'off' : secsLabel(shown[i])}</T>
          </View>
          <Slider
            label={`${DEFAULT_LABEL[kind]} seconds`}
            min={min}
            max={LONGEST_SECS}
            step={0.5}
            value={value[i]}
            onChange={(secs) => moves.onChange(withLength(shown, i, secs))}
            onEnd={(secs) => moves.onEnd(withLength(value, i, secs))}
          />
        </View>
      ))}
    </>
  );
}

/**
 * A starter is marked by its lengths, not by having been tapped: sliders set to 4-4-4-4 light up
 * "Box" too. Choosing one leaves the scene and the presets alone.
 */
function Starters({ value, onChange }: PatternProps) {
  return (
    <>
      <T variant="label" dim>
        Starters
      </T>
      <View style={styles.chips}>
        {BREATH_STARTERS.map(({ name, p }) => (
          <Chip key={name} label={name} selected={same(p, value)} onPress={() => onChange(p)} />
        ))}
      </View>
    </>
  );
}

/**
 * `onChange` takes a part of the whole pattern, because this section changes two fields: `presets`
 * when one is kept or removed, and `p` when one is chosen.
 */
type PresetsProps = { value: Lengths; presets: readonly Lengths[]; onChange: (change: Partial<CustomPattern>) => void };

function Presets({ value, presets, onChange }: PresetsProps) {
  const saved = presets.some((preset) => same(preset, value));
  const keep = () => {
    haptics.success();
    // The button is already disabled at six. The cut holds the limit even if this runs with a full
    // list: the seventh is dropped and the older ones stay.
    onChange({ presets: [...presets, value].slice(0, MAX_PRESETS) });
  };
  // Removes by place and not by lengths, since equal presets would otherwise all go at once.
  const remove = (at: number) => {
    haptics.medium();
    onChange({ presets: presets.filter((_, i) => i !== at) });
  };
  // The button's own haptic is off because `keep` gives one. A full list disables the button but
  // leaves the label at "Save current", as "Saved" is said of the present lengths only.
  return (
    <>
      <View style={styles.row}>
        <T variant="label" dim style={styles.wide}>{`My presets (${presets.length}/${MAX_PRESETS})`}</T>
        <Button
          size="sm"
          variant="soft"
          haptic={false}
          label={saved ? 'Saved' : 'Save current'}
          icon={saved ? 'check' : 'bookmark-plus-outline'}
          disabled={saved || presets.length >= MAX_PRESETS}
          onPress={keep}
        />
      </View>
      {presets.length > 0 && (
        <View style={styles.chips}>
          {presets.map((preset, i) => (
            <Preset
              // biome-ignore lint/suspicious/noArrayIndexKey: stored presets may be equal
              key={i}
              lengths={preset}
              selected={same(preset, value)}
              onPress={() => onChange({ p: preset })}
              onRemove={() => remove(i)}
            />
          ))}
        </View>
      )}
      <T variant="caption" faint>
        {presets.length > 0 ? 'Long-press a preset to remove it.' : `Save up to ${MAX_PRESETS} patterns you like.`}
      </T>
    </>
  );
}

type PresetProps = { lengths: Lengths; selected: boolean; onPress: () => void; onRemove: () => void };

/**
 * The label tells of the long press, which a screen reader user could not otherwise discover on
 * the pill itself.
 */
function Preset({ lengths, selected, onPress, onRemove }: PresetProps) {
  const theme = useTheme();
  return (
    <Tap
      onPress={onPress}
      onLongPress={onRemove}
      accessibilityRole="button"
      accessibilityLabel={`Preset ${lengths.join(', ')}. Long press to delete.`}
      accessibilityState={{ selected }}
      style={[styles.preset, { backgroundColor: selected ? theme.fill : theme.surface2 }]}
    >
      <T color={selected ? theme.onAccent : theme.text} style={styles.presetText}>
        {lengths.map(short).join(' · ')}
      </T>
    </Tap>
  );
}

/**
 * Draws a chip for each id in `VIZ_IDS`, so a scene added there can be chosen here with no change
 * to this code.
 */
function Visuals({ value, onChange }: { value: VizId; onChange: (viz: VizId) => void }) {
  return (
    <>
      <T variant="label" dim>
        Visual
      </T>
      <View style={styles.chips}>
        {VIZ_IDS.map((id) => (
          <Chip key={id} label={VIZ[id].name} selected={id === value} onPress={() => onChange(id)} />
        ))}
      </View>
    </>
  );
}

/**
 * Tabular figures give each digit the same width, so a length doesn't jitter while its slider
 * moves.
 */
const styles = StyleSheet.create({
  options: { gap: space.md },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  wide: { flex: 1 },
  length: { fontFamily: fonts.heavy, fontSize: 15, lineHeight: 20, fontVariant: ['tabular-nums'] },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  preset: { height: 44, paddingHorizontal: space.lg, borderRadius: radius.pill, justifyContent: 'center' },
  presetText: { fontFamily: fonts.bold, fontSize: 15, lineHeight: 20 },
});
