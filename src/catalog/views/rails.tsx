import type { ComponentType } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { layout } from '@/kit';
import type { CatalogEntry } from '../types';
import { AppCard, AppTile } from './cards';
import { SectionHeader } from './SectionHeader';

export const RAIL_CARD_W = 140;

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
  return <Strip apps={apps} cardWidth={cardWidth} Card={AppCard} />;
}

/** The mini-apps of a category, without a word on whether they are favourites. */
export function TileStrip({ apps }: { apps: readonly CatalogEntry[] }) {
  return <Strip apps={apps} cardWidth={RAIL_CARD_W} Card={AppTile} />;
}

type StripProps = Required<AppStripProps> & { Card: ComponentType<{ def: CatalogEntry; width: number }> };

/** Draws what is near, a few cards at a time. All cards are as wide, so none has to be measured. */
function Strip({ apps, cardWidth, Card }: StripProps) {
  const step = cardWidth + layout.gridGap;
  return (
    <FlatList
      horizontal
      data={apps}
      keyExtractor={(def) => def.id}
      renderItem={({ item }) => <Card def={item} width={cardWidth} />}
      getItemLayout={(_, index) => ({ index, length: step, offset: layout.gutter + index * step })}
      initialNumToRender={4}
      maxToRenderPerBatch={4}
      windowSize={5}
      ItemSeparatorComponent={Gap}
      contentContainerStyle={styles.inset}
      showsHorizontalScrollIndicator={false}
      decelerationRate="fast"
      snapToInterval={step}
      snapToAlignment="start"
    />
  );
}

const Gap = () => <View style={styles.gap} />;

const styles = StyleSheet.create({
  inset: { paddingHorizontal: layout.gutter },
  gap: { width: layout.gridGap },
});
