/*
 * Lays out numbered cells in wrapped rows and reports a pressed one through onSelect. It keeps no
 * state: the caller's completed, unlocked and current decide how a cell looks and whether it can
 * be pressed.
 */
import { StyleSheet, View } from 'react-native';
import { fonts, radius, useTheme } from '../look/theme';
import { Icon } from './Icon';
import { T } from './T';
import { Tap } from './Tap';

export type LevelGridProps = {
  count: number;
  /** Levels count from 0 here, and from 1 on the screen. */
  completed: number[];
  /** The highest level that can be played. */
  unlocked: number;
  current?: number;
  onSelect: (level: number) => void;
  columns?: number;
  /**
   * Fills completed cells in place of the theme's colour. The number and the tick on it stay
   * onAccent, so it must contrast with that.
   */
  color?: string;
};

/** The levels of a mini-app, to choose from. */
export function LevelGrid({ count, completed, unlocked, current, onSelect, columns = 5, color }: LevelGridProps) {
  const theme = useTheme();
  return (
    <View style={styles.grid}>
      {Array.from({ length: count }, (_, level) => {
        const done = completed.includes(level);
        // The bound is inclusive: unlocked = 3 lets levels 0 to 3 be played, shown as 1 to 4, and
        // locks the rest.
        const locked = level > unlocked;
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: a level is its number
          <View key={level} style={[styles.slot, { width: `${100 / columns}%` }]}>
            <Tap
              disabled={locked}
              onPress={() => onSelect(level)}
              accessibilityLabel={`Level ${level + 1}${done ? ', completed' : locked ? ', locked' : ''}`}
              style={[
                styles.cell,
                {
                  backgroundColor: done ? (color ?? theme.fill) : theme.surface2,
                  borderColor: level === current ? theme.text : 'transparent',
                },
              ]}
            >
              {locked ? (
                <Icon name="lock-outline" size={18} color={theme.textFaint} />
              ) : (
                <T color={done ? theme.onAccent : theme.text} size={16} style={styles.number}>
                  {level + 1}
                </T>
              )}
              {done ? <Icon name="check-circle" size={13} color={theme.onAccent} style={styles.check} /> : null}
            </Tap>
          </View>
        );
      })}
    </View>
  );
}

/**
 * The grid's margin of -5 takes back the slots' padding at the edges, so the outer cells line up
 * with the grid's surroundings. Cells have a border even when it is transparent, so marking the
 * current level shifts nothing.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -5 },
  slot: { padding: 5 },
  cell: { aspectRatio: 1, borderRadius: radius.md, borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
  number: { fontFamily: fonts.heavy },
  check: { position: 'absolute', top: 5, right: 5 },
});
