import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { layout } from '@/kit';
import type { CatalogEntry } from '../types';
import { AppTile } from './cards';

/** The width of each of two tiles side by side. */
export const useGridTile = () => Math.floor((useWindowDimensions().width - 2 * layout.gutter - layout.gridGap) / 2);

/** A row of a grid of mini-apps: two tiles, or one at the end. */
export function TileRow({ apps, first }: { apps: readonly CatalogEntry[]; first: boolean }) {
  const width = useGridTile();
  return (
    <View style={[styles.row, !first && styles.below]}>
      {apps.map((app) => (
        <AppTile key={app.id} def={app} width={width} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: layout.gridGap, paddingHorizontal: layout.gutter },
  below: { marginTop: layout.gridGap },
});
