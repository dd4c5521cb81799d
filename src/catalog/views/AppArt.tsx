/*
 * Shows the picture of a mini-app, or draws one where there is none. `pictureOf` chooses the
 * source by id and size; when it gives undefined, `DrawnArt` layers a gradient, a motif, a sheen,
 * two discs and the icon instead. The motif follows from a hash of the id, so an entry keeps its
 * pattern from one render to the next.
 */
import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { appArt, Icon, thumb } from '@/kit';
import { radius as radii } from '@/kit/look/theme';
import { hashSeed } from '@/kit/numbers/random';
import { MOTIFS, Motif } from './Motif';

/** Up to this size a picture's small copy is sharp enough. */
export const THUMB_MAX = 200;

/** Entries that borrow another's picture. */
const ALIAS: Partial<Record<string, string>> = { breathe: 'coherent-breathing' };

export type AppArtProps = {
  id: string;
  /** Subject and backdrop. */
  colors: readonly [string, string];
  icon: string;
  width: number;
  /**
   * Left out, it equals the width and the picture is square.
   */
  height?: number;
  /**
   * 0 also turns off the clipping of a real picture.
   */
  radius?: number;
  /** The icon's share of the shorter side, where the entry has no picture. */
  iconScale?: number;
};

/** The picture of a mini-app. */
export const AppArt = memo(function AppArt(props: AppArtProps) {
  const { id, colors, icon, width, height = width, radius = radii.md, iconScale = 0.36 } = props;
  // The longer side decides: 120 by 240 takes the full picture, because 240 is above `THUMB_MAX`.
  const picture = pictureOf(id, Math.max(width, height));
  // The backdrop colour fills the box until the picture has loaded.
  const box = [styles.box, { width, height, borderRadius: radius, backgroundColor: colors[1] }];
  if (picture === undefined) {
    return (
      <View style={box}>
        <DrawnArt
          id={id}
          colors={colors}
          icon={icon}
          width={width}
          height={height}
          iconSize={Math.round(Math.min(width, height) * iconScale)}
        />
      </View>
    );
  }
  return (
    <View style={[box, !radius && styles.square]}>
      <Image
        accessibilityLabel=""
        source={picture}
        style={styles.fill}
        contentFit="cover"
        transition={180}
        cachePolicy="memory-disk"
        recyclingKey={id}
      />
    </View>
  );
});

export function pictureOf(id: string, longerSide: number) {
  // An entry's own picture wins; the alias counts only without one. So `breathe` borrows from
  // `coherent-breathing` until it has a picture itself.
  const key = appArt[id] === undefined ? (ALIAS[id] ?? id) : id;
  const picture = appArt[key];
  // The path is built from `key`, not `id`, so that a borrowed picture also gets the small copy of
  // its lender.
  return longerSide <= THUMB_MAX ? thumb(`apps/${key}`, picture) : picture;
}

type DrawnArtProps = { id: string; colors: readonly [string, string]; icon: string; width: number; height: number; iconSize: number };

function DrawnArt({ id, colors, icon, width, height, iconSize }: DrawnArtProps) {
  // Later children lie on top, so the icon comes last. For a 100 by 100 box at the default scale
  // the icon is 36 wide and the discs behind it 61.2 and 47.52.
  return (
    <LinearGradient colors={colors} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={styles.drawn}>
      <Motif kind={hashSeed(id) % MOTIFS} w={width} h={height} />
      <LinearGradient
        colors={['rgba(255,255,255,0.34)', 'rgba(255,255,255,0)']}
        start={{ x: 0, y: 0 }}
        end={{ x: 0.55, y: 0.6 }}
        style={StyleSheet.absoluteFill}
      />
      <Disc size={1.7 * iconSize} opacity={0.3} />
      <Disc size={1.32 * iconSize} opacity={0.42} />
      <Icon name={icon} size={iconSize} color="rgba(30,24,60,0.78)" />
    </LinearGradient>
  );
}

function Disc({ size, opacity }: { size: number; opacity: number }) {
  // Absolute, so the discs take no room in the layout; the centring of `styles.drawn` still places
  // them behind the icon.
  return <View style={[styles.disc, { width: size, height: size, borderRadius: size / 2, opacity }]} />;
}

const styles = StyleSheet.create({
  box: { overflow: 'hidden' },
  // An image keeps within its own corners, and each needless clip costs a long list time while it scrolls.
  square: { overflow: 'visible' },
  fill: { width: '100%', height: '100%' },
  drawn: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  disc: { position: 'absolute', backgroundColor: '#FFFFFF' },
});
