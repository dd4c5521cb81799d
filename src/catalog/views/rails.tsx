import { FlashList } from '@shopify/flash-list';
import type { ComponentType } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { layout } from '@/kit';
import type { CatalogEntry } from '../types';
import { AppCard } from './cards';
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

type CardProps = { def: CatalogEntry; width: number };
export type AppStripProps = { apps: readonly CatalogEntry[]; cardWidth?: number; card?: ComponentType<CardProps> };

/** Mini-apps side by side, to scroll through. */
export function AppStrip({ apps, cardWidth = RAIL_CARD_W, card: Card = AppCard }: AppStripProps) {
  const shared = {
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
  } as const;
  return apps.length > SHORT ? (
    <FlashList {...shared} maxItemsInRecyclePool={0} />
  ) : (
    <FlatList {...shared} initialNumToRender={4} maxToRenderPerBatch={4} windowSize={5} />
  );
}

const Gap = () => <View style={styles.gap} />;

const styles = StyleSheet.create({
  inset: { paddingHorizontal: layout.gutter },
  gap: { width: layout.gridGap },
});
