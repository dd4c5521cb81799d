import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { radius, T, Tap, thumb } from '@/kit';
import { openCategory } from '@/play/open';
import type { CategoryInfo } from '../types';
import { THUMB_MAX } from './AppArt';

export const BANNER_H = 120;

export type CategoryTileProps = { cat: CategoryInfo; width: number; height: number; count?: number };

/** A category in a grid. */
export const CategoryTile = memo(function CategoryTile({ cat, width, height, count }: CategoryTileProps) {
  return (
    <Cover cat={cat} width={width} height={height} label={cat.title + countOf(count)}>
      <BottomScrim />
      <T variant="heading" color="#FFFFFF" numberOfLines={1} adjustsFontSizeToFit style={styles.tileTitle}>
        {cat.title}
      </T>
    </Cover>
  );
});

function countOf(count?: number) {
  if (count === undefined) return '';
  return count === 0 ? ', coming soon' : `, ${count} apps`;
}

export type CategoryBannerProps = {
  cat: CategoryInfo;
  width: number;
  count?: number;
  /** Darkens the picture under the words. */
  scrim?: ReactNode;
  /** The scale while held. */
  scaleTo?: number;
};

/** A category across the page. */
export function CategoryBanner({ cat, width, count, scrim = <BottomScrim />, scaleTo }: CategoryBannerProps) {
  const label = `${cat.title}. ${cat.tagline}${count ? `. ${count} apps` : ''}`;
  return (
    <Cover cat={cat} width={width} height={BANNER_H} label={label} scaleTo={scaleTo}>
      {scrim}
      <View style={styles.bannerWords}>
        <T variant="heading" color="#FFFFFF" numberOfLines={1}>
          {cat.title}
        </T>
        <T variant="caption" color="rgba(255,255,255,0.8)" numberOfLines={1}>
          {cat.tagline}
        </T>
      </View>
    </Cover>
  );
}

type CoverProps = { cat: CategoryInfo; width: number; height: number; label: string; scaleTo?: number; children: ReactNode };

function Cover({ cat, width, height, label, scaleTo, children }: CoverProps) {
  const picture = Math.max(width, height) <= THUMB_MAX ? thumb(`categories/${cat.id}`, cat.art) : cat.art;
  return (
    <Tap
      scaleTo={scaleTo}
      onPress={() => openCategory(cat.id)}
      accessibilityRole="button"
      accessibilityLabel={label}
      style={[styles.cover, { width, height, backgroundColor: cat.colors[1] }]}
    >
      <Image
        source={picture}
        style={StyleSheet.absoluteFill}
        contentFit="cover"
        transition={260}
        cachePolicy="memory-disk"
        recyclingKey={cat.id}
      />
      {children}
    </Tap>
  );
}

/** Darkens the foot of a picture so that words can stand on it. */
export function BottomScrim() {
  return <LinearGradient colors={['rgba(8,10,8,0)', 'rgba(8,10,8,0.72)']} style={styles.scrim} />;
}

const styles = StyleSheet.create({
  cover: { alignSelf: 'center', borderRadius: radius.md, overflow: 'hidden' },
  scrim: { position: 'absolute', left: 0, right: 0, bottom: 0, height: '45%', pointerEvents: 'none' },
  tileTitle: { position: 'absolute', left: 14, right: 14, bottom: 12 },
  bannerWords: { position: 'absolute', left: 16, right: 16, bottom: 14, gap: 2 },
});
