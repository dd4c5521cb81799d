import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { Icon, sceneArt, space } from '@/kit';
import { alpha, luminance, parseColor, WHITE } from '@/kit/numbers/colour';
import type { Story } from './library';
import type { PageTheme } from './pages';

/** A light that is always a little yellow. */
const warm = (opacity: number) => `rgba(255,232,200,${opacity})`;
const brown = (opacity: number) => `rgba(74,48,22,${opacity})`;
const black = (opacity: number) => `rgba(0,0,0,${opacity})`;

/** Under a picture that has not appeared yet. */
export const UNLIT = '#14100E';

/** The pictures are tall. This is how far down a wide window should look, where its middle is not the best part. */
const SIGHTS: Partial<Record<Story['scene'], `${number}%`>> = {
  lighthouse: '30%',
  'moon-garden': '20%',
  'moonlit-sea': '56%',
  library: '60%',
  'cloud-castle': '33%',
  underwater: '28%',
  'cozy-cabin': '66%',
};

/** The opacity of what stands beside the words: on a dark page it must not outshine them. */
export const lightOf = (page: PageTheme) => (page.light ? 1 : Math.sqrt(luminance(parseColor(page.text) ?? WHITE)));

export type SceneProps = { scene: Story['scene']; page: PageTheme; wide?: boolean };

/** Fills its place with the picture of a story. */
export const Scene = ({ scene, page, wide }: SceneProps) => (
  <Image
    source={sceneArt[scene]}
    contentFit="cover"
    contentPosition={{ top: wide ? (SIGHTS[scene] ?? '50%') : '40%', left: '50%' }}
    transition={wide ? 300 : 250}
    style={[StyleSheet.absoluteFill, { opacity: lightOf(page) }]}
  />
);

/** The board under a row of books. */
export function Plank({ page }: { page: PageTheme }) {
  const shadow = page.light ? ([brown(0.22), brown(0)] as const) : ([black(0.45), black(0)] as const);
  return (
    <View style={styles.plank}>
      <LinearGradient colors={page.wood} style={styles.board}>
        <View style={styles.lip} />
      </LinearGradient>
      <LinearGradient colors={shadow} style={styles.shadow} />
    </View>
  );
}

/** Makes a book of a picture: its back is on the left, and the lamp shines on its cloth. */
export function Spine() {
  return (
    <View style={styles.cover}>
      <LinearGradient colors={[warm(0.16), warm(0)]} end={{ x: 1, y: 1 }} style={StyleSheet.absoluteFill} />
      <LinearGradient colors={[black(0.55), black(0.12), black(0)]} locations={[0, 0.55, 1]} end={{ x: 1, y: 0 }} style={styles.spine} />
      <View style={styles.groove} />
    </View>
  );
}

/** A bookmark that hangs out of a book. */
export const Ribbon = ({ color }: { color: string }) => (
  <Svg width={18} height={37} aria-hidden style={styles.ribbon}>
    <Path d="M0 0H18V37L9 30L0 37Z" fill={color} />
  </Svg>
);

/** A sign between two rules. */
export function Ornament({ page, icon }: { page: PageTheme; icon: string }) {
  const clear = alpha(page.faint, 0);
  return (
    <View style={styles.ornament}>
      <LinearGradient colors={[clear, page.faint]} end={{ x: 1, y: 0 }} style={styles.rule} />
      <Icon name={icon} size={14} color={page.accent} />
      <LinearGradient colors={[page.faint, clear]} end={{ x: 1, y: 0 }} style={styles.rule} />
    </View>
  );
}

/** Lets lines melt into the header, and into the buttons below, instead of cutting them through. */
export const Edges = ({ page, foot }: { page: PageTheme; foot?: boolean }) => (
  <View style={styles.cover}>
    <LinearGradient colors={[page.top, alpha(page.top, 0)]} style={styles.head} />
    {foot && <LinearGradient colors={[alpha(page.bottom, 0), page.bottom]} style={styles.foot} />}
  </View>
);

const styles = StyleSheet.create({
  plank: { marginHorizontal: -space.sm },
  board: { height: 11, borderRadius: 2, overflow: 'hidden' },
  lip: { height: 1.5, backgroundColor: warm(0.28) },
  shadow: { height: 14 },
  cover: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  spine: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 22 },
  groove: { position: 'absolute', left: 9, top: 0, bottom: 0, width: StyleSheet.hairlineWidth, backgroundColor: warm(0.22) },
  ribbon: { position: 'absolute', top: 0, right: 24, pointerEvents: 'none' },
  head: { height: space.md },
  foot: { height: space[40], marginTop: 'auto' },
  ornament: { flexDirection: 'row', alignItems: 'center', gap: space.md, marginVertical: space.md },
  rule: { flex: 1, height: 2 * StyleSheet.hairlineWidth, opacity: 0.7 },
});
