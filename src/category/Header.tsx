/*
 * Draws the two upper layers of a category page: a picture header with the category's title and
 * tagline, and a slim bar that takes over the title as the page scrolls. Both read a scrollY
 * shared value in animated styles, so scrolling changes their opacity without a React render. The
 * words are gone at 0.4 of the height and the bar starts at 0.55, so the title does not show twice
 * as long as both get the same height.
 */
import { BlurView } from 'expo-blur';
import { LinearGradient } from 'expo-linear-gradient';
import type { RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { interpolate, type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { CategoryInfo } from '@/catalog/types';
import { PictureHeader } from '@/catalog/views';
import { deviceTier, layout, T, useTheme } from '@/kit';
import { alpha } from '@/kit/numbers/colour';

const MELT = [
  [0.35, 0],
  [0.62, 0.6],
  [0.82, 0.94],
  [1, 1],
] as const;

type CategoryHeaderProps = { category: CategoryInfo; height: number; scrollY: SharedValue<number> };

export function CategoryHeader({ category, height, scrollY }: CategoryHeaderProps) {
  // With a height of 300 the words are at half strength at scroll 60 and gone at 120. Without the
  // clamp, pulling the page below its top would give an opacity above 1.
  const words = useAnimatedStyle(() => ({ opacity: interpolate(scrollY.value, [0, 0.4 * height], [1, 0], 'clamp') }), [height]);
  return (
    <PictureHeader
      picture={category.art}
      height={height}
      scrollY={scrollY}
      melt={MELT}
      appearMs={300}
      shade={<LinearGradient colors={['rgba(8,10,8,0.45)', 'rgba(8,10,8,0)']} style={styles.shade} />}
    >
      <Animated.View style={[styles.words, words]}>
        <T variant="hero" numberOfLines={1} adjustsFontSizeToFit accessibilityRole="header">
          {category.title}
        </T>
        <T dim numberOfLines={2}>
          {category.tagline}
        </T>
      </Animated.View>
    </PictureHeader>
  );
}

const BACK_BUTTON = 36;

type TopBarProps = { title: string; headerHeight: number; scrollY: SharedValue<number>; blurTarget: RefObject<View | null> };

/** Says where the user is once the header has scrolled away. Touches go through it to the page. */
export function TopBar({ title, headerHeight, scrollY, blurTarget }: TopBarProps) {
  const theme = useTheme();
  const { top } = useSafeAreaInsets();
  const bar = useAnimatedStyle(
    () => ({ opacity: interpolate(scrollY.value, [0.55 * headerHeight, 0.8 * headerHeight], [0, 1], 'clamp') }),
    [headerHeight],
  );
  // A low tier gets no blur, so the cover over the page is denser there, 0.92 instead of 0.72, to
  // keep the title readable.
  const plain = deviceTier() === 'low';
  // The title starts 8 below the inset and leaves 8 under it: with an inset of 47 the bar is 99
  // high and the title fills 55 to 91.
  return (
    <Animated.View style={[styles.bar, { height: top + BACK_BUTTON + 16, borderBottomColor: theme.line }, bar]}>
      {!plain && (
        <BlurView
          intensity={40}
          tint={theme.mode}
          blurTarget={blurTarget}
          blurMethod="dimezisBlurViewSdk31Plus"
          style={StyleSheet.absoluteFill}
        />
      )}
      <View style={[StyleSheet.absoluteFill, { backgroundColor: alpha(theme.bg, plain ? 0.92 : 0.72) }]} />
      <View style={[styles.title, { marginTop: top + 8 }]}>
        <T variant="heading" center numberOfLines={1}>
          {title}
        </T>
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  shade: { position: 'absolute', top: 0, left: 0, right: 0, height: '35%' },
  words: { position: 'absolute', left: layout.gutter, right: layout.gutter, bottom: 0, gap: 4 },
  bar: { position: 'absolute', top: 0, left: 0, right: 0, borderBottomWidth: StyleSheet.hairlineWidth, pointerEvents: 'none' },
  title: { height: BACK_BUTTON, justifyContent: 'center', marginHorizontal: layout.gutter + BACK_BUTTON + 8 },
});
