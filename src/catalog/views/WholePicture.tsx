import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { alpha, BLACK, contrast, hex, mix, parseColor, WHITE } from '@/kit/numbers/colour';

/** The colour of a wide card whose picture fills only its end: that of the picture's backdrop, dark enough for white words. */
export function groundOf(backdrop: string) {
  let ground = parseColor(backdrop) ?? BLACK;
  while (contrast(ground, WHITE) < 6) ground = mix(ground, BLACK, 0.08);
  return hex(ground);
}

type WholePictureProps = {
  ground: string;
  /** As high as the card. */
  size: number;
  children: ReactNode;
};

/** A square picture at the end of a wide card, all of it, that melts into the card. */
export function WholePicture({ ground, size, children }: WholePictureProps) {
  return (
    <View style={[styles.picture, { width: size, height: size }]}>
      {children}
      <LinearGradient
        colors={[ground, alpha(ground, 0.55), alpha(ground, 0)]}
        locations={[0, 0.4, 1]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 0 }}
        style={styles.melt}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  picture: { position: 'absolute', top: 0, right: 0, pointerEvents: 'none' },
  melt: { position: 'absolute', top: 0, bottom: 0, left: 0, width: '50%' },
});
