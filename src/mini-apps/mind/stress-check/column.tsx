import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Icon, radius, space, T, useArea, useScreenBottomPad, useTheme } from '@/kit';

const WIDEST = 560;

/** How wide the content is. */
export const useColumn = () => Math.min(useArea().width, WIDEST) - 2 * space.xl;

/** Scrolls one thing under the other in the middle of the screen. */
export function Column({ children }: { children: ReactNode }) {
  const width = useColumn();
  const paddingBottom = useScreenBottomPad();
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={[styles.scrolled, { paddingBottom }]}>
      <View style={[styles.column, { width }]}>{children}</View>
    </ScrollView>
  );
}

export function Card({ children }: { children: ReactNode }) {
  const theme = useTheme();
  return <View style={[styles.card, { backgroundColor: theme.surface, borderColor: theme.line }]}>{children}</View>;
}

/** The width inside a card. */
export const useCardWidth = () => useColumn() - 2 * space.lg;

/** Those who need it most read it last: it must always be there, and whole. */
export const Disclaimer = () => (
  <View style={styles.disclaimer}>
    <Icon name="information-outline" size={16} color={useTheme().textDim} />
    <T variant="caption" dim style={styles.fill}>
      This check is Ombri’s own. It is a reflection tool, not a diagnosis or medical advice. If you feel unsafe or overwhelmed, please
      contact a doctor or a local crisis line.
    </T>
  </View>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  scrolled: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingTop: space.sm },
  column: { gap: space[20] },
  card: {
    padding: space.lg,
    gap: space.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.lg,
    boxShadow: '0 4px 12px rgba(20,26,18,0.07)',
  },
  disclaimer: { flexDirection: 'row', gap: space.sm },
});
