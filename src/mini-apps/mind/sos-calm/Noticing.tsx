/*
 * Asks for a number of things to notice and counts them with one circle each. A tap raises the
 * count, and the circles fill from the first one on, whichever was tapped. When the count reaches
 * `n`, an effect waits a moment and calls `onDone`, which moves the sequence on. The count is
 * never reset here, so the parent has to give each sense its own key.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { enterUp, fadeIn, fadeOut, haptics, Icon, playSound, radius, space, T, Tap, useArea } from '@/kit';
import { vary } from '../chance';
import { ACCENT, LINE, SURFACE, tint, useRoomForPictures } from './look';
import type { Sense } from './script';

/** So long a completed count can be seen. */
const COUNTED_MS = 700;

/** One sense, and a circle to tap for each thing that it finds. */
export function Noticing({ sense: { n, verb, icon, hint }, onDone }: { sense: Sense; onDone: () => void }) {
  const { width } = useArea();
  // Without room for it, the disc with number and icon is left out; the title still says the
  // number.
  const pictures = useRoomForPictures();
  const [count, setCount] = useState(0);
  // Up to five circles fit side by side: a width of 320 gives 44.8 for each, and from 376 on they
  // stay at 56.
  const d = Math.min(56, (width - 96) / 5);

  const notice = () => {
    // Taps while the full count is shown do nothing; one more would go past `n` and start the wait
    // again.
    if (count === n) return;
    // Looks one ahead, because `count` is still the old value: the last tap gets the chime.
    playSound(count + 1 === n ? 'chime' : 'pop-soft', { volume: 0.45, rate: vary() });
    haptics.light();
    setCount(count + 1);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: the wait begins with the last thing counted, and ends with this sense
  useEffect(() => {
    if (count < n) return;
    // Depends on the count alone. The parent renders several times a second, and a new `onDone`
    // among the dependencies would start the wait over.
    const timer = setTimeout(onDone, COUNTED_MS);
    // If the user skips ahead during the wait, this sense is unmounted and must not move the
    // sequence on a second time.
    return () => clearTimeout(timer);
  }, [count]);

  return (
    <Animated.View entering={enterUp()} exiting={fadeOut()} style={styles.panel}>
      {pictures && (
        <View aria-hidden style={styles.disc}>
          <T variant="hero">{n}</T>
          <Icon name={icon} size={22} color={ACCENT} />
        </View>
      )}
      <View style={styles.words}>
        <T variant="title" center>{`Notice ${n} thing${n > 1 ? 's' : ''} you can ${verb}`}</T>
        <T variant="caption" dim center>
          {hint}
        </T>
      </View>
      <View style={styles.circles}>
        {Array.from({ length: n }, (_, i) => i + 1).map((k) => (
          <Tap
            key={k}
            onPress={notice}
            hitSlop={6}
            accessibilityRole="button"
            accessibilityLabel={`Count thing ${k} of ${n}`}
            accessibilityState={{ selected: k <= count }}
            style={[styles.circle, { width: d, height: d, backgroundColor: k <= count ? ACCENT : SURFACE }]}
          >
            {k <= count && (
              <Animated.View entering={fadeIn()}>
                <Icon name="check" size={0.45 * d} color="#15253F" />
              </Animated.View>
            )}
          </Tap>
        ))}
      </View>
      <T variant="caption" dim center>
        Tap a circle for each one you notice
      </T>
    </Animated.View>
  );
}

/**
 * The disc's radius is half its side; change them together to keep it round.
 */
const styles = StyleSheet.create({
  panel: { alignItems: 'center', gap: space.xl },
  disc: {
    width: 104,
    height: 104,
    borderRadius: 52,
    borderWidth: 1,
    borderColor: LINE,
    backgroundColor: SURFACE,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { gap: space.sm },
  circles: { flexDirection: 'row', gap: space.md },
  circle: { borderRadius: radius.pill, borderWidth: 1.5, borderColor: tint(0.5), alignItems: 'center', justifyContent: 'center' },
});
