import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { memo, useState } from 'react';
import { StyleSheet, Image as Tiles, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { artPictures } from '@/generated/pictures';
import { useAppTheme } from '@/kit';
import { alpha, hex, mix, parseColor, WHITE } from '@/kit/numbers/colour';
import { GRAIN, type WorldPair, type WorldSpec } from './worlds';

/** The form of a landscape that fits the theme, and the colours of a `Shell` around it. */
export function useWorld(pair: WorldPair) {
  const dark = useAppTheme().mode === 'dark';
  const spec = dark ? pair.dark : pair.light;
  return { dark, spec, background: [spec.top, spec.top, spec.bottom] };
}

type WorldProps = { spec: WorldSpec; width: number; height: number };

/** A still landscape behind everything else in the body of a `Shell`. */
export const World = memo(function World({ spec, width, height }: WorldProps) {
  const [tallest, setTallest] = useState({ width, height });
  // Buttons and keyboards come and go below: the hills stay where they are.
  if (width !== tallest.width || height > tallest.height) setTallest({ width, height });
  const ground = useGround(spec, height);
  if (width < 1 || height < 1) return null;
  return (
    <View aria-hidden style={[styles.world, { width, height }]}>
      <Image
        source={artPictures[spec.picture]}
        contentFit="cover"
        contentPosition={{ top: 0, left: `${100 * (spec.sun?.x ?? 0.5)}%` }}
        transition={260}
        style={{ width, height: tallest.height }}
      />
      <LinearGradient colors={[alpha(ground, 0), alpha(ground, 0.5), ground]} locations={[0, 0.55, 1]} style={styles.foot} />
      <Tiles source={artPictures['land-grain']} resizeMode="repeat" style={[styles.grain, { opacity: (spec.grain ?? GRAIN) / GRAIN }]} />
    </View>
  );
});

const HEADER = 52;

/** The colour that the frame's gradient has where the landscape ends, so that no edge shows there. */
function useGround({ top, bottom }: WorldSpec, height: number) {
  const screen = useWindowDimensions().height;
  const insets = useSafeAreaInsets();
  const end = (insets.top + HEADER + height) / screen;
  const share = Math.min(Math.max(2 * end - 1, 0), 1); // the upper half has one colour
  return hex(mix(parseColor(top) ?? WHITE, parseColor(bottom) ?? WHITE, share));
}

const styles = StyleSheet.create({
  world: { position: 'absolute', top: 0, left: 0, overflow: 'hidden', pointerEvents: 'none' },
  foot: { position: 'absolute', left: 0, right: 0, bottom: 0, height: '12%' },
  // Without it, the dark skies would show their 256 steps. At half its size it is too fine to be seen.
  grain: { position: 'absolute', top: 0, left: 0, width: '200%', height: '200%', transform: 'scale(0.5)', transformOrigin: 'top left' },
});
