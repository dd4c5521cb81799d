import { Picture } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { scheduleOnUI } from 'react-native-worklets';
import { DUR, fadeIn, useArea } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { useArt, useScene } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { drawGarden, freeGarden, newGarden, type Pour, paintGarden, popPlants, stepGarden } from './art';
import { type Habit, isDone, isThirsty } from './habits';
import { plantSlots, pourPlace, type Slot } from './layout';
import { freeGardenPlant, type GardenLook, type GardenPlant, loadGardenPlant } from './plantArt';
import { plantTop, stageOf } from './plants';
import { GARDEN_SKIES, type TimeOfDay } from './skies';
import type { Garden } from './useGarden';

/** The back row stands in a little more air than the front row. */
const FAR = 0.2;

/** The bed in its landscape, with a plant for each habit. It fills its area: above the garden's height is more sky. */
export function GardenScene({ habits, today, tod, pouring, pourK, bumps, height }: Garden & { height: number }) {
  const { width } = useArea();
  const paint = useCallback((area: PlayArea) => paintGarden(area, height, tod), [height, tod]);
  const art = useArt(paint, freeGarden);

  const beds = useMemo(() => bedsOf({ habits, today, pouring }, width, height), [habits, today, pouring, width, height]);
  const plants = usePlants(beds, tod);
  const pour = useMemo((): Pour | undefined => {
    const bed = beds.find(({ id }) => id === pouring?.habit.id);
    if (!bed || !pouring) return;
    const { x, y, H, kind } = bed;
    const { after, grows, reached } = pouring;
    return {
      place: pourPlace(bed, kind, after, width, height),
      k: pourK,
      sparkles: reached && grows ? { x, y: y - 0.8 * plantTop(kind, after, H), size: 0.5 * H } : undefined,
    };
  }, [beds, pouring, pourK, width, height]);

  const scene = useMemo(() => art && plants && { garden: art, plants, pour }, [art, plants, pour]);
  const { change, picture } = useScene(newGarden, stepGarden, drawGarden, { art: scene });

  /** What shakes a plant, when it changes. */
  const shaken = useRef<Record<string, string>>({});
  useEffect(() => {
    if (!plants) return;
    const now = Object.fromEntries(plants.map(({ id, stage }) => [id, `${stage} ${bumps[id] ?? 0}`]));
    const ids = Object.keys(now).filter((id) => now[id] !== shaken.current[id]);
    shaken.current = now;
    if (ids.length > 0) change(popPlants, ids);
  }, [plants, bumps, change]);

  return (
    scene && (
      <Animated.View entering={fadeIn(DUR.calm)} style={StyleSheet.absoluteFill}>
        <Backdrop>
          <Picture picture={picture} />
        </Backdrop>
      </Animated.View>
    )
  );
}

/** A habit's place in the garden, how its plant looks there, and how it will look once it has been watered. */
type Bed = Slot & GardenLook & { id: string; phase: number; wet: boolean; next?: GardenLook };

function bedsOf({ habits, today, pouring }: Pick<Garden, 'habits' | 'today' | 'pouring'>, W: number, GH: number): Bed[] {
  const slots = plantSlots(habits.length, W, GH);
  return habits.map((habit, i) => {
    const { id, plant: kind } = habit;
    const far = habits.length > 3 && i < 3 ? FAR : 0;
    const lookOf = (habit: Habit): GardenLook => {
      const stage = stageOf(habit.days.length);
      return { kind, stage, H: slots[i].H, far, thirsty: isThirsty(habit, today) };
    };
    // The day counts from the press on; in the garden the water has to arrive first.
    const before = pouring && !pouring.reached && pouring.habit.id === id ? pouring.habit : undefined;
    return {
      ...slots[i],
      ...lookOf(before ?? habit),
      next: before && lookOf(habit),
      wet: isDone(before ?? habit, today),
      id,
      phase: 1.7 * i,
    };
  });
}

const keyOf = ({ kind, stage, thirsty, H, far }: GardenLook) => [kind, stage, thirsty, H, far].join();

type Loaded = { id: string; key: string; plant: GardenPlant };

/** The plants in their beds. While a new look is being loaded, a plant keeps the one it has. */
function usePlants(beds: Bed[], tod: TimeOfDay) {
  const [loaded, setLoaded] = useState<Loaded[]>();
  const newest = useRef<Loaded[]>([]);
  const wanted = beds.flatMap(({ id, next, ...look }) => [look, ...(next ? [next] : [])].map((look) => ({ id, look, key: keyOf(look) })));
  const keys = wanted.map(({ id, key }) => `${id} ${key}`).join('|');
  const seen = useArea().width > 0;

  // What is no longer drawn is freed after the last frame that drew it.
  useEffect(() => {
    const before = newest.current;
    newest.current = loaded ?? [];
    for (const one of before) if (!newest.current.includes(one)) scheduleOnUI(freeGardenPlant, one.plant);
  }, [loaded]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `keys` says all that is wanted
  useEffect(() => {
    if (!seen) return;
    let current = true;
    const load = async () => {
      const fresh: Loaded[] = [];
      const next: Loaded[] = [];
      for (const { id, key, look } of wanted) {
        const held = newest.current.find((other) => other.id === id && other.key === key);
        const one = held ?? { id, key, plant: await loadGardenPlant(look, GARDEN_SKIES[tod]) };
        if (!held) fresh.push(one);
        next.push(one);
        if (!current) break;
      }
      if (current) setLoaded(next);
      else for (const { plant } of fresh) freeGardenPlant(plant);
    };
    load().catch((error) =>
      setLoaded(() => {
        throw error; // the screen's boundary offers to try again
      }),
    );
    return () => {
      current = false;
    };
  }, [keys, seen, tod]);

  useEffect(
    () => () => {
      for (const { plant } of newest.current) scheduleOnUI(freeGardenPlant, plant);
    },
    [],
  );

  return useMemo(
    () =>
      loaded &&
      beds.flatMap((bed) => {
        const own = loaded.filter(({ id }) => id === bed.id);
        const one = own.find(({ key }) => key === keyOf(bed)) ?? own[0];
        return one ? [{ ...bed, plant: one.plant }] : [];
      }),
    [loaded, beds],
  );
}
