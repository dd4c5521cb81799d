import { StyleSheet, View } from 'react-native';
import { Icon, Sheet, space, T, useTheme } from '@/kit';
import { type Cat, catOf, IDEAS } from './ideas';
import type { SelfCare } from './useSelfCare';

const EARLIER = 20;

type DoneSheetProps = Pick<SelfCare, 'doneToday' | 'earlier' | 'tried'> & { visible: boolean; onClose: () => void };

/** What somebody has done for themselves. */
export function DoneSheet({ doneToday, earlier, tried, visible, onClose }: DoneSheetProps) {
  const theme = useTheme();
  return (
    <Sheet visible={visible} onClose={onClose} title="Your self-care list">
      <View style={styles.sheet}>
        <View style={[styles.track, { backgroundColor: theme.surface3 }]}>
          <View style={[styles.bar, { backgroundColor: theme.sage, width: `${(100 * tried) / IDEAS.length}%` }]} />
        </View>
        <T variant="caption" faint>
          {`${tried} of ${IDEAS.length} ideas tried so far`}
        </T>
        <T variant="heading" accessibilityRole="header" style={styles.heading}>
          Today
        </T>
        {doneToday.length === 0 && <T dim>Nothing yet — and that is okay. One small thing is plenty.</T>}
        {doneToday.map(({ i, at }) => (
          <View key={at} accessible style={styles.row}>
            <Dot color={kindOf(i).deep} />
            <View style={styles.words}>
              <T variant="bodyStrong">{IDEAS[i].label}</T>
              <T variant="caption" dim numberOfLines={2}>
                {IDEAS[i].text}
              </T>
            </View>
            <Icon name="check" size={18} color={theme.sage} />
          </View>
        ))}
        {earlier.length > 0 && (
          <T variant="heading" accessibilityRole="header" style={styles.heading}>
            Earlier
          </T>
        )}
        {earlier.slice(0, EARLIER).map(({ i, at }) => (
          <View key={at} accessible style={styles.row}>
            <Dot color={kindOf(i).color} />
            <T numberOfLines={1} style={styles.words}>
              {IDEAS[i].label}
            </T>
            <T variant="caption" faint>
              {new Date(at).toLocaleDateString(undefined, { month: 'short', day: 'numeric' })}
            </T>
          </View>
        ))}
      </View>
    </Sheet>
  );
}

const kindOf = (i: number) => catOf(IDEAS[i].cat) as Cat;

const Dot = ({ color }: { color: string }) => <View style={[styles.dot, { backgroundColor: color }]} />;

const styles = StyleSheet.create({
  sheet: { gap: space.sm },
  track: { height: 6, borderRadius: 3, overflow: 'hidden' },
  bar: { height: 6, borderRadius: 3 },
  heading: { marginTop: space.md },
  row: { minHeight: 36, flexDirection: 'row', alignItems: 'center', gap: space.md },
  words: { flex: 1 },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
