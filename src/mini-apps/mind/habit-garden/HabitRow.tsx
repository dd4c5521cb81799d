import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { Icon, radius, space, T, Tap, useTheme } from '@/kit';
import { readable } from '@/kit/look/skin';
import { type Habit, isDone, isThirsty, streakOf } from './habits';
import { MiniPlant } from './MiniPlant';
import { PLANTS, STAGES, stageOf } from './plants';

/** Water, from where the light falls on it to its depth. */
export const WATER = ['#7DC0E6', '#3B82B8'] as const;

export type HabitRowProps = { habit: Habit; today: Date; busy: boolean; onOpen: () => void; onWater: () => void };

export function HabitRow({ habit, today, busy, onOpen, onWater }: HabitRowProps) {
  const theme = useTheme();
  const { name, plant, days } = habit;
  const stage = stageOf(days.length);
  const streak = streakOf(days);
  const thirsty = isThirsty(habit, today);
  return (
    <View>
      <Tap
        onPress={onOpen}
        accessibilityRole="button"
        accessibilityLabel={`${name}, ${STAGES[stage]}, ${streak} day streak`}
        style={[styles.card, { backgroundColor: theme.surface, borderColor: theme.line }]}
      >
        <View style={[styles.band, { backgroundColor: PLANTS[plant].petal2 }]} />
        <View style={[styles.tile, { backgroundColor: theme.surface2 }]}>
          <MiniPlant kind={plant} stage={stage} thirsty={thirsty} size={44} />
        </View>
        <View style={styles.words}>
          <T variant="heading" numberOfLines={1}>
            {name}
          </T>
          <T variant="caption" dim numberOfLines={1}>
            {PLANTS[plant].name} · {STAGES[stage]}
          </T>
          {(streak > 0 || thirsty) && (
            <T variant="label" color={readable(theme.accent, theme.surface)}>
              {streak > 0 && `${streak}-day streak`}
              {thirsty && (
                <T variant="caption" faint>
                  a little thirsty
                </T>
              )}
            </T>
          )}
        </View>
      </Tap>
      <WaterButton name={name} done={isDone(habit, today)} busy={busy} onOpen={onOpen} onWater={onWater} />
    </View>
  );
}

function WaterButton({ name, done, busy, onOpen, onWater }: { name: string; done: boolean } & Omit<HabitRowProps, 'habit' | 'today'>) {
  const theme = useTheme();
  return (
    <View style={styles.side}>
      <Tap
        haptic={done ? 'selection' : false}
        disabled={busy && !done}
        onPress={done ? onOpen : onWater}
        accessibilityRole="button"
        accessibilityLabel={done ? `${name} done today, show details` : `Water ${name}: mark done today`}
        accessibilityState={{ checked: done, disabled: busy && !done }}
        style={styles.round}
      >
        <LinearGradient
          colors={done ? WATER : [theme.surface2, theme.surface3]}
          style={[styles.fill, { borderColor: done ? 'rgba(255,255,255,0.35)' : theme.lineStrong }]}
        >
          <Icon
            name={done ? 'check-bold' : 'watering-can-outline'}
            size={24}
            color={done ? '#FFFFFF' : readable(WATER[1], theme.surface3)}
          />
        </LinearGradient>
      </Tap>
    </View>
  );
}

const BUTTON = 52;

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 84,
    paddingVertical: space.md,
    paddingLeft: space.lg,
    paddingRight: BUTTON + 2 * space.md,
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
  },
  band: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
  tile: { width: 54, height: 60, borderRadius: radius.sm, alignItems: 'center', justifyContent: 'flex-end' },
  words: { flex: 1, gap: 1 },
  side: { position: 'absolute', right: space.md, top: 0, bottom: 0, justifyContent: 'center', pointerEvents: 'box-none' },
  round: { width: BUTTON, height: BUTTON, borderRadius: radius.pill },
  fill: { flex: 1, borderRadius: radius.pill, borderWidth: 1, alignItems: 'center', justifyContent: 'center' },
});
