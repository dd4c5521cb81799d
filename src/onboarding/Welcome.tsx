import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import Svg, { Defs, Ellipse, RadialGradient, Stop } from 'react-native-svg';
import { heroes, layout, radius, space, T, useTheme } from '@/kit';

export function Welcome() {
  const theme = useTheme();
  const { width, height } = useWindowDimensions();
  const photoHeight = Math.min(300, 0.34 * height);
  return (
    <ScrollView bounces={false} showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
      <Afterglow width={width} top={space.sm + photoHeight} />
      <View style={[styles.photo, { height: photoHeight, backgroundColor: theme.surface }]}>
        <Image accessibilityLabel="" source={heroes.evening} contentFit="cover" transition={400} style={StyleSheet.absoluteFill} />
        <LinearGradient colors={['transparent', 'rgba(0,0,0,0.28)']} locations={[0.55, 1]} style={StyleSheet.absoluteFill} />
      </View>
      <View style={styles.gap} />
      <T variant="hero" accessibilityRole="header">
        {'A quiet place,\njust for you'}
      </T>
      <T dim style={styles.body}>
        Hundreds of gentle ways to breathe, play and unwind. No scores to chase, nothing to lose. Let’s start with something easy.
      </T>
    </ScrollView>
  );
}

/** The dusk, from the picture's foot down, and the light of its low sun. */
const DUSK = {
  dark: {
    air: ['rgba(104,66,98,0.62)', 'rgba(116,66,74,0.34)', 'rgba(96,58,52,0.12)', 'rgba(96,58,52,0)'],
    sun: '#F0965A',
    strength: 0.34,
  },
  light: {
    air: ['rgba(176,112,138,0.5)', 'rgba(236,160,124,0.36)', 'rgba(246,196,150,0.16)', 'rgba(246,196,150,0)'],
    sun: '#FF9E57',
    strength: 0.42,
  },
} as const;

/** The evening runs on down the page, into the paper. */
function Afterglow({ width, top }: { width: number; top: number }) {
  const { air, sun, strength } = DUSK[useTheme().mode];
  const reach = 0.86 * width;
  const behind = radius.lg; // the picture's round corners lie on it
  return (
    <View aria-hidden style={[styles.glow, { top: top - behind }]}>
      <LinearGradient colors={air} locations={[0, 0.3, 0.68, 1]} style={StyleSheet.absoluteFill} />
      <Svg width={width} height={reach + behind}>
        <Defs>
          <RadialGradient id="sun">
            <Stop offset={0} stopColor={sun} stopOpacity={strength} />
            <Stop offset={0.35} stopColor={sun} stopOpacity={0.56 * strength} />
            <Stop offset={0.7} stopColor={sun} stopOpacity={0.14 * strength} />
            <Stop offset={1} stopColor={sun} stopOpacity={0} />
          </RadialGradient>
        </Defs>
        <Ellipse cx={0.48 * width} cy={behind} rx={0.62 * width} ry={reach} fill="url(#sun)" />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, paddingHorizontal: layout.gutter, paddingTop: space.sm, paddingBottom: space.xl },
  photo: { marginHorizontal: -layout.gutter, borderRadius: radius.lg, overflow: 'hidden' },
  glow: { position: 'absolute', left: 0, right: 0, bottom: 0, overflow: 'hidden', pointerEvents: 'none' },
  gap: { flexGrow: 1, minHeight: 24 },
  body: { marginTop: space.sm },
});
