import { FlashList } from '@shopify/flash-list';
import type { ComponentType } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { layout } from '@/kit';
import type { CatalogEntry } from '../types';
import { AppCard, AppTile } from './cards';
import { SectionHeader } from './SectionHeader';

export const RAIL_CARD_W = 140;

/** Longer strips mount only the cards near the visible part. */
const SHORT = 20;

export type RailProps = { title: string; subtitle?: string; apps: readonly CatalogEntry[]; onSeeAll?: () => void; cardWidth?: number };

/** A titled strip of mini-apps; nothing when there are none. */
export function Rail({ title, subtitle, apps, onSeeAll, cardWidth }: RailProps) {
  if (!apps.length) return null;
  return (
    <View>
      <SectionHeader title={title} subtitle={subtitle} onSeeAll={onSeeAll} />
      <AppStrip apps={apps} cardWidth={cardWidth} />
    </View>
  );
}

export type AppStripProps = { apps: readonly CatalogEntry[]; cardWidth?: number };

/** Mini-apps side by side, to scroll through. */
export function AppStrip({ apps, cardWidth = RAIL_CARD_W }: AppStripProps) {
  const strip = stripProps(apps, cardWidth, AppCard);
  return apps.length > SHORT ? <FlashList {...strip} maxItemsInRecyclePool={0} /> : <BatchStrip {...strip} />;
}

/** The mini-apps of a category, without a word on whether they are favourites. */
export function TileStrip({ apps }: { apps: readonly CatalogEntry[] }) {
  return <BatchStrip {...stripProps(apps, RAIL_CARD_W, AppTile)} />;
}

type StripProps = ReturnType<typeof stripProps>;

const stripProps = (apps: readonly CatalogEntry[], cardWidth: number, Card: ComponentType<{ def: CatalogEntry; width: number }>) =>
  ({
    horizontal: true,
    data: apps,
    keyExtractor: (def: CatalogEntry) => def.id,
    renderItem: ({ item }: { item: CatalogEntry }) => <Card def={item} width={cardWidth} />,
    ItemSeparatorComponent: Gap,
    contentContainerStyle: styles.inset,
    showsHorizontalScrollIndicator: false,
    decelerationRate: 'fast',
    snapToInterval: cardWidth + layout.gridGap,
    snapToAlignment: 'start',
  }) as const;

/** Draws what is near, a few cards at a time. All cards are as wide, so none has to be measured. */
function BatchStrip(strip: StripProps) {
  const step = strip.snapToInterval;
  return (
    <FlatList
      {...strip}
      getItemLayout={(_, index) => ({ index, length: step, offset: layout.gutter + index * step })}
      initialNumToRender={4}
      maxToRenderPerBatch={4}
      windowSize={5}
    />
  );
}

const Gap = () => <View style={styles.gap} />;

const styles = StyleSheet.create({
  inset: { paddingHorizontal: layout.gutter },
  gap: { width: layout.gridGap },
});
