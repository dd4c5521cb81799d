import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type AnimatedRef, useAnimatedRef, useAnimatedStyle, useScrollOffset } from 'react-native-reanimated';
import { Button, DUR, fadeIn, ResultSheet, Sheet, Shell, space, T, useArea, useSounds, useTheme } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { AreaContext } from '@/kit/frame/area';
import { useHeadroom } from '@/kit/frame/insets';
import { alpha } from '@/kit/numbers/colour';
import { clamp } from '@/kit/numbers/random';
import { useFontScale } from '@/platform/fontScale';
import { AddForm } from './AddForm';
import { DetailView } from './DetailView';
import { HELP } from './data';
import { GardenScene } from './GardenScene';
import { HabitRow } from './HabitRow';
import { type Finale, inBloom, MAX_HABITS, wateredToday } from './habits';
import { FEW, gardenHeight, youngGardenHeight } from './layout';
import { PLANTS, THRESH } from './plants';
import { GARDEN_SKIES } from './skies';
import { type Garden, SOUNDS, useGarden } from './useGarden';

/** What stands under the title. The sky goes on behind it. */
const FIGURES_H = 28;

/** Every habit is a plant, and grows with each day on which it is watered. */
export default function HabitGarden() {
  const garden = useGarden();
  const { habits, today, tod, pouring } = garden;
  const [openId, open] = useState<string>();
  const [planting, setPlanting] = useState(false);
  useSounds(SOUNDS);

  const { sky, bench } = GARDEN_SKIES[tod];
  const room = habits.length < MAX_HABITS;
  const plantOne = () => setPlanting(true);
  const page = useAnimatedRef<Animated.ScrollView>();
  const above = useHeadroom() + Math.ceil(FIGURES_H * useFontScale());
  const figures = { watered: `${wateredToday(habits, today)}/${habits.length}`, bloom: inBloom(habits) };
  return (
    <Shell
      reachesUp
      background={[sky[0], sky[0], bench]}
      skin={[bench]}
      stats={[
        { label: 'Today', value: figures.watered },
        { label: 'In bloom', value: figures.bloom },
      ]}
      actions={room ? [{ icon: 'sprout-outline', label: 'Plant a habit', onPress: plantOne }] : []}
      help={HELP}
    >
      <Animated.ScrollView
        ref={page}
        showsVerticalScrollIndicator={false}
        style={{ backgroundColor: bench, marginTop: -above }}
        contentContainerStyle={[styles.page, habits.length < FEW && styles.whole]}
      >
        <Panel {...garden} above={above} />
        <View style={styles.list}>
          {habits.map((habit) => (
            <HabitRow
              key={habit.id}
              habit={habit}
              today={today}
              busy={!!pouring}
              onOpen={() => open(habit.id)}
              onWater={() => garden.water(habit)}
            />
          ))}
          {room ? (
            <Button
              full
              size="lg"
              icon="sprout"
              label={habits.length ? 'Plant another habit' : 'Plant your first habit'}
              variant={habits.length ? 'soft' : 'primary'}
              onPress={plantOne}
            />
          ) : (
            <T variant="caption" faint center>
              Your garden is full — six habits is plenty to tend.
            </T>
          )}
        </View>
      </Animated.ScrollView>
      <HeaderGround page={page} above={above} color={sky[0]} />
      <Detail garden={garden} id={openId} onClose={() => open(undefined)} />
      <Sheet visible={planting} onClose={() => setPlanting(false)} title="Plant a habit">
        <AddForm
          habits={habits}
          onPlant={(name, plant) => {
            garden.plant(name, plant);
            setPlanting(false);
          }}
        />
      </Sheet>
      <Celebrated {...garden} figures={figures} />
    </Shell>
  );
}

type HeaderGroundProps = { page: AnimatedRef<Animated.ScrollView>; above: number; color: string };

/** On a short phone the list comes up to the header: then that needs a ground of its own. */
function HeaderGround({ page, above, color }: HeaderGroundProps) {
  const scrolled = useScrollOffset(page);
  const reached = gardenHeight(useArea().height);
  const shown = useAnimatedStyle(() => ({ opacity: clamp((scrolled.value - reached) / 48 + 1, 0, 1) }));
  return <Animated.View style={[styles.ground, { top: -above, height: above, backgroundColor: color }, shown]} />;
}

/** The drawn garden, above the list. A young one is painted once for all of the screen: as its list grows, it covers some of the sky. */
function Panel({ above, ...garden }: Garden & { above: number }) {
  const { width, height } = useArea();
  const young = garden.habits.length < FEW;
  const least = gardenHeight(height);
  const area = useMemo(() => ({ width, height: above + (young ? height : least) }), [width, height, above, young, least]);
  const gardenH = young ? youngGardenHeight(width, height) : least;
  const [top] = GARDEN_SKIES[garden.tod].sky;
  return (
    <View style={[styles.panel, { backgroundColor: top }, young ? { flexGrow: 1, minHeight: above + least } : area]}>
      <View style={[styles.scene, area]}>
        <AreaContext.Provider value={area}>
          <GardenScene {...garden} height={gardenH} />
        </AreaContext.Provider>
      </View>
      {garden.habits.length === 0 && <EmptyCard />}
    </View>
  );
}

function EmptyCard() {
  const theme = useTheme();
  return (
    <Animated.View entering={fadeIn(DUR.enter)} style={[styles.empty, { backgroundColor: alpha(theme.surface, 0.92) }]}>
      <T variant="heading" center>
        Your garden is waiting
      </T>
      <T variant="caption" dim center>
        Plant a small daily habit and watch it grow.
      </T>
    </Animated.View>
  );
}

function Detail({ garden, id, onClose }: { garden: Garden; id?: string; onClose: () => void }) {
  const habit = garden.habits.find((habit) => habit.id === id);
  return (
    <Sheet visible={!!habit} onClose={onClose}>
      {habit && (
        <DetailView
          key={habit.id}
          habit={habit}
          today={garden.today}
          onWater={() => {
            onClose();
            garden.water(habit);
          }}
          onUndo={() => garden.undoToday(habit)}
          onRemove={() => {
            onClose();
            garden.remove(habit);
          }}
        />
      )}
    </Sheet>
  );
}

const subtitleOf = (finale: Finale) =>
  finale.kind === 'all'
    ? 'Every habit tended today. Your garden — and you — are well looked after.'
    : `“${finale.name}” has grown into a blooming ${PLANTS[finale.plant].name.toLowerCase()}. ${THRESH[5]} days of looking after yourself.`;

function Celebrated({ finale, endFinale, figures }: Garden & { figures: { watered: string; bloom: number } }) {
  const shown = useLasting(finale);
  return (
    <ResultSheet
      visible={!!finale}
      title={shown?.kind === 'bloom' ? 'In full bloom!' : 'Garden watered'}
      subtitle={shown && subtitleOf(shown)}
      stats={[
        { label: 'Watered today', value: figures.watered },
        { label: 'In bloom', value: figures.bloom },
      ]}
      primary={{ label: 'Lovely', onPress: endFinale }}
      onClose={endFinale}
    />
  );
}

const styles = StyleSheet.create({
  page: { paddingBottom: space.xxxl },
  whole: { flexGrow: 1, paddingBottom: space.sm },
  ground: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  panel: { overflow: 'hidden' },
  scene: { position: 'absolute', bottom: 0 },
  list: { width: '100%', maxWidth: 560, alignSelf: 'center', padding: space.lg, gap: space.md },
  empty: {
    position: 'absolute',
    top: '20%',
    alignSelf: 'center',
    maxWidth: '84%',
    paddingVertical: space.md,
    paddingHorizontal: space.lg,
    borderRadius: 16,
    gap: space.xs,
  },
});
