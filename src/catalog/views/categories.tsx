/*
 * Draws a category in two shapes, a tile covered by its picture and a banner with the picture at
 * its end, and opens the category on a tap. Both hand their contents to one pressable cover, which
 * sets the size, the ground colour, the rounded clipping and the spoken label. The tile puts a
 * dark scrim between picture and title, while the banner melts its picture into a flat ground and
 * keeps the words beside it.
 */
import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { radius, T, Tap, thumb } from '@/kit';
import { counted } from '@/kit/numbers/counted';
import { screenChanges } from '@/kit/touch/secondTap';
import { openCategory } from '@/play/open';
import type { CategoryId, CategoryInfo } from '../types';
import { THUMB_MAX } from './AppArt';
import { WholePicture } from './WholePicture';

export const BANNER_H = 120;

export type CategoryTileProps = { cat: CategoryInfo; width: number; height: number; count?: number };

/** A category in a grid. */
export const CategoryTile = memo(function CategoryTile({ cat, width, height, count }: CategoryTileProps) {
  return (
    <Cover cat={cat} width={width} height={height} label={cat.title + countOf(count)}>
      <Art cat={cat} longerSide={Math.max(width, height)} />
      <BottomScrim />
      <T variant="heading" color="#FFFFFF" numberOfLines={1} adjustsFontSizeToFit style={styles.tileTitle}>
        {cat.title}
      </T>
    </Cover>
  );
});

function countOf(count?: number) {
  // An unset count adds nothing to the label, while zero is spoken as coming soon, so a plain
  // falsy test would not do here.
  if (count === undefined) return '';
  return count === 0 ? ', coming soon' : `, ${counted(count, 'app')}`;
}

/** The colour of each picture at its edge. */
const BACKDROP: Record<CategoryId, string> = {
  satisfying: '#553968',
  fidget: '#7B3548',
  arcade: '#2D3478',
  puzzle: '#33608B',
  create: '#37447A',
  music: '#51294A',
  classic: '#1E4936',
  breathe: '#276275',
  meditate: '#363263',
  sleep: '#161B51',
  mind: '#295952',
};

export type CategoryBannerProps = {
  cat: CategoryInfo;
  width: number;
  count?: number;
  /** The scale while held. */
  scaleTo?: number;
};

/** A category across the page. */
export function CategoryBanner({ cat, width, count, scaleTo }: CategoryBannerProps) {
  // The cover and the gradient over the picture get the same colour, so the picture melts into
  // exactly what lies beside it; two different values would show a seam.
  const ground = BACKDROP[cat.id];
  // Unlike on the tile, a count of zero is left out here just as an unset one is.
  const label = `${cat.title}. ${cat.tagline}${count ? `. ${counted(count, 'app')}` : ''}`;
  return (
    <Cover cat={cat} width={width} height={BANNER_H} ground={ground} label={label} scaleTo={scaleTo}>
      <WholePicture ground={ground} size={BANNER_H}>
        <Art cat={cat} longerSide={BANNER_H} />
      </WholePicture>
      <View style={styles.bannerWords}>
        <T variant="heading" color="#FFFFFF" numberOfLines={1}>
          {cat.title}
        </T>
        <T variant="caption" color="rgba(255,255,255,0.8)" numberOfLines={2}>
          {cat.tagline}
        </T>
      </View>
    </Cover>
  );
}

type CoverProps = {
  cat: CategoryInfo;
  width: number;
  height: number;
  ground?: string;
  label: string;
  scaleTo?: number;
  children: ReactNode;
};

/**
 * Without a `ground` the second of the category's colours fills the cover, and is seen wherever
 * the picture has not been drawn yet.
 */
function Cover({ cat, width, height, ground = cat.colors[1], label, scaleTo, children }: CoverProps) {
  const open = () => {
    screenChanges();
    openCategory(cat.id);
  };
  return (
    <Tap
      scaleTo={scaleTo}
      onPress={open}
      accessibilityRole="button"
      accessibilityLabel={label}
      style={[styles.cover, { width, height, backgroundColor: ground }]}
    >
      {children}
    </Tap>
  );
}

function Art({ cat, longerSide }: { cat: CategoryInfo; longerSide: number }) {
  // The longer side decides, because the picture has to cover the box both ways; a side equal to
  // `THUMB_MAX` still takes the small file. The banner passes its height, since its picture is a
  // square of that side however wide the card is.
  const picture = longerSide <= THUMB_MAX ? thumb(`categories/${cat.id}`, cat.art) : cat.art;
  return (
    <Image
      accessibilityLabel=""
      source={picture}
      style={StyleSheet.absoluteFill}
      contentFit="cover"
      transition={260}
      cachePolicy="memory-disk"
      recyclingKey={cat.id}
    />
  );
}

/** Darkens the foot of a picture so that words can stand on it. */
export function BottomScrim() {
  // Both stops share one colour and differ in alpha, so the upper edge fades out without a visible
  // line. It must be drawn after the picture and before the words.
  return <LinearGradient colors={['rgba(8,10,8,0)', 'rgba(8,10,8,0.72)']} style={styles.scrim} />;
}

/**
 * The banner's words end `BANNER_H + 4` = 124 from the right, which leaves the 120 of the picture
 * and a gap of 4. On a banner 320 wide they get 320 - 16 - 124 = 180.
 */
const styles = StyleSheet.create({
  cover: { alignSelf: 'center', borderRadius: radius.md, overflow: 'hidden' },
  scrim: { position: 'absolute', left: 0, right: 0, bottom: 0, height: '45%', pointerEvents: 'none' },
  tileTitle: { position: 'absolute', left: 14, right: 14, bottom: 12 },
  bannerWords: { position: 'absolute', top: 0, bottom: 0, left: 16, right: BANNER_H + 4, justifyContent: 'center', gap: 2 },
});
