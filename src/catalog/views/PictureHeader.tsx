import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { useIsFocused } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedReaction, useAnimatedStyle } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useSettings, useTheme } from '@/kit';
import { alpha } from '@/kit/numbers/colour';

export type PictureHeaderProps = {
  picture: number;
  height: number;
  /** How far the page below has been scrolled. */
  scrollY: SharedValue<number>;
  /** Where the picture melts into the page: [share of the height, strength of the page's colour], from the top down. */
  melt: readonly (readonly [at: number, strength: number])[];
  /** How long a new picture takes to appear. */
  appearMs: number;
  /** Lies on the picture and moves with it. */
  shade?: ReactNode;
  /** Stands on the header and scrolls with the page. */
  children?: ReactNode;
};

/** A picture that begins a page: it scrolls at half speed, grows when the page is pulled down, and melts into the page. */
export function PictureHeader({ picture, height, scrollY, melt, appearMs, shade, children }: PictureHeaderProps) {
  const theme = useTheme();
  const still = useSettings((s) => s.reduceMotion);
  const moving = useAnimatedStyle(() => {
    if (still) return { transform: [{ translateY: 0 }, { scale: 1 }] };
    const y = scrollY.value;
    return { transform: [{ translateY: y / 2 }, { scale: y < 0 ? 1 - y / height : 1 }] };
  }, [still, height]);
  return (
    <View style={{ height }}>
      <View style={[styles.window, { top: -height }]}>
        <Animated.View style={[styles.picture, { height }, moving]}>
          <Image
            accessibilityLabel=""
            source={picture}
            style={StyleSheet.absoluteFill}
            contentFit="cover"
            transition={appearMs}
            cachePolicy="memory-disk"
          />
          {shade}
        </Animated.View>
      </View>
      <LinearGradient
        colors={melt.map(([, strength]) => alpha(theme.bg, strength)) as [string, string]}
        locations={melt.map(([at]) => at) as [number, number]}
        style={styles.melt}
      />
      {children}
    </View>
  );
}

/** Light signs in the status bar while a header's picture lies under it. */
export function LightStatusBar({ scrollY, until }: { scrollY: SharedValue<number>; until: number }) {
  const focused = useIsFocused();
  const [overPicture, setOverPicture] = useState(true);
  useAnimatedReaction(
    () => scrollY.value < until,
    (over, before) => {
      if (over !== before) scheduleOnRN(setOverPicture, over);
    },
    [until],
  );
  return focused && overPicture ? <StatusBar style="light" /> : null;
}

const styles = StyleSheet.create({
  // Reaches up where a page pulled down shows more of the picture, and ends with the header where it would slide under the page.
  window: { position: 'absolute', left: 0, right: 0, bottom: 0, overflow: 'hidden', pointerEvents: 'none' },
  picture: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  melt: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
