import { useEffect, useMemo } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { localDayKey, type PlanPick } from '@/catalog';
import { AppArt } from '@/catalog/views';
import { ArtTile, haptics, layout, SectionHead, useSettings, useStats, useTheme } from '@/kit';
import { track } from '@/kit/memory/events';
import { useProgress } from '@/kit/memory/progress';
import { updateWidget } from '@/platform/widget';
import { openApp } from '@/play/open';
import { isDone, planOf, stateOf, widgetFeed, withOpened, withShuffled } from './plan';
import { useCalmPlan, useGoals } from './saved';

/** Three small things for the day. */
export function CalmPlan({ now }: { now: Date }) {
  const { plan, done, open, shuffle } = useDailyPlan(now);
  const { width } = useWindowDimensions();
  if (!plan.length) return null;

  const tileWidth = Math.floor((width - 2 * layout.gutter - layout.gridGap * (plan.length - 1)) / plan.length);
  const shuffleable = plan.filter(({ def, choices }) => choices > 1 && !done(def.id));
  const action = { label: 'Shuffle', accessibilityLabel: 'Shuffle today’s plan', onPress: () => shuffle(shuffleable) };
  return (
    <View>
      <SectionHead title="Today’s plan" action={shuffleable.length ? action : undefined} />
      <View style={styles.tiles}>
        {plan.map((pick) => (
          <PlanTile key={pick.slot.key} pick={pick} width={tileWidth} done={done(pick.def.id)} onPress={() => open(pick)} />
        ))}
      </View>
    </View>
  );
}

function useDailyPlan(now: Date) {
  const day = localDayKey(now);
  const [goals] = useGoals();
  const [saved, save] = useCalmPlan();
  const prefs = useSettings((s) => s.recPrefs);
  const plays = useStats((s) => s.plays);
  const completions = useProgress((s) => s.completions);
  const state = useMemo(() => stateOf(day, saved), [day, saved]);
  const plan = useMemo(() => planOf(state, goals, prefs), [state, goals, prefs]);
  const { base } = state;

  const done = (id: string) => isDone(id, now, base, { plays, completions });

  useEffect(() => {
    if (plan.length) updateWidget(widgetFeed(plan, (id) => isDone(id, now, base, { plays, completions })));
  }, [plan, now, base, plays, completions]);

  const open = ({ slot, def }: PlanPick) => {
    track('plan_tap', { slot: slot.key, appId: def.id });
    const playedMs = useStats.getState().plays[def.id]?.totalMs ?? 0;
    save((latest) => withOpened(stateOf(day, latest), def.id, playedMs));
    openApp(def.id, 'plan');
  };

  const shuffle = (picks: readonly PlanPick[]) => {
    haptics.selection();
    for (const { slot } of picks) track('plan_swap', { slot: slot.key });
    save((latest) => withShuffled(stateOf(day, latest), picks));
  };

  return { plan, done, open, shuffle };
}

function PlanTile({ pick, width, done, onPress }: { pick: PlanPick; width: number; done: boolean; onPress: () => void }) {
  const theme = useTheme();
  const { slot, def } = pick;
  const height = Math.round(1.1 * width);
  return (
    <ArtTile
      art={<AppArt id={def.id} colors={def.colors} icon={def.icon} width={width} height={height} radius={0} iconScale={0.3} />}
      width={width}
      height={height}
      title={def.title}
      titleLines={2}
      compact
      caption={done ? 'Done' : slot.label}
      captionColor={done ? theme.sage : undefined}
      accessibilityLabel={`${slot.label}: ${def.title}. ${done ? 'Done today' : def.tagline}`}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: layout.gridGap, paddingHorizontal: layout.gutter },
});
