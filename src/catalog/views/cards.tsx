/*
 * Draws a mini-app as a tile with its art and title, in a plain form and in one that can carry a
 * heart. Both are memoized shells around one inner tile, which handles the tap, the long press and
 * the preview; they differ in the spoken label and the mark. The heart reads the favourites
 * itself, so a change there redraws the mark and leaves the tile's art alone.
 */
import { memo, type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { ArtTile, fadeIn, haptics, Icon, useStats } from '@/kit';
import { openApp } from '@/play/open';
import type { CatalogEntry } from '../types';
import { AppArt } from './AppArt';
import { AppPreview } from './AppPreview';
import { metaLine, spokenTile } from './history';

/**
 * The height follows from the width: a tile 140 wide gets round(117.6) = 118.
 */
export const appTileArtH = (width: number) => Math.round(0.84 * width);

type TileProps = { def: CatalogEntry; width: number; height?: number };

/** A mini-app in a grid or a rail: a tap opens it, a long press shows what it is. */
export const AppTile = memo(function AppTile({ def, width, height = appTileArtH(width) }: TileProps) {
  return <Tile def={def} width={width} height={height} label={spokenTile(def.title, def.tagline)} />;
});

/** A tile that also tells whether the mini-app is a favourite. */
export const AppCard = memo(function AppCard({ def, width }: Omit<TileProps, 'height'>) {
  return (
    <Tile
      def={def}
      width={width}
      height={appTileArtH(width)}
      label={spokenTile(def.title, def.tagline, metaLine(def))}
      mark={<SavedMark id={def.id} />}
    />
  );
});

function Tile({ def, width, height, label, mark }: Required<TileProps> & { label: string; mark?: ReactNode }) {
  // Most tiles are never held, so a preview is made when it is first asked for.
  const [preview, setPreview] = useState<'none' | 'shown' | 'hidden'>('none');
  // The preview goes from none to shown to hidden and never back to none. Once made it stays
  // mounted, and `visible` alone opens and closes it.
  return (
    <>
      <ArtTile
        art={
          <>
            <AppArt id={def.id} colors={def.colors} icon={def.icon} width={width} height={height} radius={0} />
            {mark}
          </>
        }
        width={width}
        height={height}
        title={def.title}
        accessibilityLabel={label}
        onPress={() => openApp(def.id)}
        held="About this app"
        onLongPress={() => {
          haptics.medium();
          setPreview('shown');
        }}
      />
      {preview !== 'none' && <AppPreview def={def} visible={preview === 'shown'} onClose={() => setPreview('hidden')} />}
    </>
  );
}

function SavedMark({ id }: { id: string }) {
  // The selector yields a boolean, so the mark renders again when its own id joins or leaves the
  // favourites, not whenever the list changes.
  const loved = useStats((s) => s.favorites.includes(id));
  if (!loved) return null;
  return (
    <Animated.View entering={fadeIn()} style={styles.mark}>
      <Icon name="heart" size={18} color={HEART} />
    </Animated.View>
  );
}

export const HEART = '#F0A868';

const styles = StyleSheet.create({
  mark: {
    position: 'absolute',
    top: 8,
    right: 8,
    pointerEvents: 'none',
    filter: [{ dropShadow: { offsetX: 0, offsetY: 1, standardDeviation: 4, color: 'rgba(0,0,0,0.35)' } }],
  },
});
