import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withRepeat, withTiming } from 'react-native-reanimated';
import { DUR, EASE_BREATH, fadeIn, fadeOut, Icon, ResultSheet, Shell, space, T, useArea, useSounds } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { TABLE } from './art';
import { BeadString } from './BeadString';
import { malaGeometry } from './beads';
import { HELP, LENGTH_CHOICES, SOUNDS, STONE_CHOICES } from './data';
import { type Mala, useMala, useRecord } from './useMala';

const INK = '#F5EDE3';

/** Prayer beads that roll under the thumb, one for each breath. */
export default function MalaBeads() {
  const [{ size, rounds, beads }, , ready] = useRecord();
  const mala = useMala();
  useSounds(SOUNDS);
  return (
    <Shell
      background={TABLE}
      stats={[
        { label: 'Rounds', value: rounds },
        { label: 'Beads', value: beads },
      ]}
      onRestart={() => mala.turn()}
      help={HELP}
      settings={<Settings mala={mala} />}
    >
      <BeadString mala={mala} />
      <Counter />
      {ready && beads === 0 && <Hint />}
      <ResultSheet
        visible={mala.complete}
        title="Round complete"
        subtitle={`${size} beads, one by one. Rest here for a breath before you turn the mala.`}
        stats={[
          { label: 'Rounds', value: rounds },
          { label: 'All beads', value: beads },
        ]}
        primary={{ label: 'Turn the mala', icon: 'restart', onPress: () => mala.turn() }}
        secondary={{ label: 'Rest here', onPress: mala.rest }}
        onClose={mala.rest}
      />
    </Shell>
  );
}

function Counter() {
  const [{ count, size, rounds }] = useRecord();
  const { width, height } = useArea();
  const { ax, r } = malaGeometry(width, height);
  const round = count >= size ? rounds : rounds + 1;
  return (
    <View aria-hidden style={[styles.counter, { top: height / 2 - 70, maxWidth: ax - 2 * r - space.xl }]}>
      <T variant="hero" color={INK} style={styles.count}>
        {count}
      </T>
      <T variant="caption" color={INK} style={styles.of}>
        {`of ${size} · round ${round}`}
      </T>
      <View style={styles.track}>
        <View style={[styles.gone, { width: `${(100 * count) / size}%` }]} />
      </View>
    </View>
  );
}

/** Shows the very first time how the string is moved. It stands above the tassel. */
function Hint() {
  const { width, height } = useArea();
  const { ax, ay, r } = malaGeometry(width, height);
  const sunk = useSharedValue(0);
  useEffect(() => {
    sunk.value = withRepeat(withTiming(1, { duration: 900, easing: EASE_BREATH }), -1, true);
  }, [sunk]);
  const bob = useAnimatedStyle(() => ({ opacity: 0.55 + 0.4 * sunk.value, transform: [{ translateY: 10 * sunk.value }] }));
  return (
    <Animated.View
      entering={fadeIn(DUR.enter, 600)}
      exiting={fadeOut()}
      style={[styles.hint, { left: ax + 1.6 * r, top: ay - 64 - 1.3 * r }]}
    >
      <Animated.View style={bob}>
        <Icon name="gesture-swipe-down" size={30} color={INK} />
      </Animated.View>
      <T variant="caption" color={INK} style={styles.pull}>
        Pull a bead
      </T>
    </Animated.View>
  );
}

function Settings({ mala }: { mala: Mala }) {
  const [{ stone, size }, save] = useRecord();
  return (
    <View style={styles.settings}>
      <Choice label="Beads" options={STONE_CHOICES} value={stone} onChange={(stone) => save((now) => ({ ...now, stone }))} />
      <Choice label="Mala length" options={LENGTH_CHOICES} value={size} onChange={(length) => length !== size && mala.turn(length)} />
      <T variant="caption" dim>
        Changing the length starts a fresh round.
      </T>
    </View>
  );
}

const styles = StyleSheet.create({
  counter: { position: 'absolute', left: space.xl, gap: 2, pointerEvents: 'none' },
  count: { fontSize: 52, lineHeight: 58 },
  of: { opacity: 0.6 },
  track: { width: 96, height: 3, marginTop: space.sm, borderRadius: 2, overflow: 'hidden', backgroundColor: 'rgba(255,240,220,0.14)' },
  gone: { height: 3, backgroundColor: 'rgba(255,214,150,0.8)' },
  hint: { position: 'absolute', alignItems: 'center', pointerEvents: 'none' },
  pull: { marginTop: space.sm, opacity: 0.75 },
  settings: { gap: space.md },
});
