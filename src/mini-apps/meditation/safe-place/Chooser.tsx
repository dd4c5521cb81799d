/*
 * Lets the user pick a safe place and the length of the stay, and start the visit. The choice
 * lives in `useSafePlace`: cards, length chips and the surprise save into it, and the button reads
 * it for its label. Starting is left to the `onGo` callback, which gets a scene's id from the
 * button or from a long press on a card. Sizes come from the play area, so the grid follows its
 * width.
 */
import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { FlatList, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, enterUp, Icon, pick, playSound, radius, SCENE_LIST, sceneArt, space, stagger, T, Tap, useArea, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { counted } from '@/kit/numbers/counted';
import { SelectChip } from '../guided/controls';
import { Unhurried } from '../guided/Unhurried';
import { useWorld, World } from '../landscapes/World';
import { WORLDS } from '../landscapes/worlds';
import { titleOf } from './scenes';
import { useSafePlace } from './useVisit';
import { LENGTHS } from './visit';

type GoProps = { onGo: (scene: string) => void };

/**
 * Goes to the saved scene. If `titleOf` finds no title for it, the label shows that of the first
 * scene.
 */
export function Go({ onGo }: GoProps) {
  const [{ scene, minutes }] = useSafePlace();
  return (
    <Unhurried>
      <Button
        size="lg"
        full
        icon="play"
        label={`Go to ${titleOf(scene) ?? SCENE_LIST[0].title} · ${minutes} min`}
        onPress={() => onGo(scene)}
      />
    </Unhurried>
  );
}

/** All places, and how long to stay. */
export function Chooser({ onGo }: GoProps) {
  const [{ scene }, save] = useSafePlace();
  const { spec } = useWorld(WORLDS['safe-place']);
  const { width, height } = useArea();
  // Above 600 there are three columns, at exactly 600 still two. `FlatList` cannot change
  // `numColumns` while mounted, so `columns` is also its key, and a change builds a new list.
  const columns = width > 600 ? 3 : 2;
  // Takes off the list's padding on both sides and the gaps of a row, two of them with three
  // columns, then shares the rest. The spacings must match `styles.list` and `styles.row`, or a
  // row no longer fills the width exactly.
  const size = (width - 2 * space.xl - space.md * (columns - 1)) / columns;
  return (
    <>
      <World spec={spec} width={width} height={height} />
      <FlatList
        key={columns}
        data={SCENE_LIST}
        numColumns={columns}
        keyExtractor={({ id }) => id}
        initialNumToRender={4}
        windowSize={3}
        showsVerticalScrollIndicator={false}
        ListHeaderComponent={<Heading />}
        columnWrapperStyle={styles.row}
        contentContainerStyle={styles.list}
        renderItem={({ item: { id, title }, index }) => (
          <Animated.View entering={index < FIRST_SEEN ? stagger(index) : undefined}>
            <SceneCard
              id={id}
              title={title}
              size={size}
              selected={id === scene}
              onPress={() => save((now) => ({ ...now, scene: id }))}
              onLongPress={() => onGo(id)}
            />
          </Animated.View>
        )}
      />
    </>
  );
}

/** The other cards come while somebody scrolls, and must not be late. */
const FIRST_SEEN = 6;

function Heading() {
  const [{ scene, minutes, visits, totalSec }, save] = useSafePlace();
  const surprise = () => {
    playSound('bell-soft', { volume: 0.3, rate: 1.1 });
    // Leaves out the current scene, so a surprise brings a change. That needs at least two scenes
    // in the list.
    const others = SCENE_LIST.filter(({ id }) => id !== scene);
    const { id } = pick(Math.random, others);
    // Only selects, as a tap on a card does, and keeps the other saved settings; the visit does
    // not start.
    save((now) => ({ ...now, scene: id }));
  };
  // The line about visits is left out until there is one. Its time is rounded to whole minutes, so
  // 100 seconds count as 2 and 20 seconds as 0.
  return (
    <View style={styles.heading}>
      <Animated.View entering={enterUp()} style={styles.words}>
        <T variant="display">Choose your safe place</T>
        <T dim>Somewhere you would love to rest for a few minutes. Real or imagined, it is yours.</T>
      </Animated.View>
      <View style={styles.chips}>
        {LENGTHS.map((length) => (
          <SelectChip
            key={length}
            label={`${length} min`}
            selected={length === minutes}
            onPress={() => save((now) => ({ ...now, minutes: length }))}
          />
        ))}
        <SelectChip label="Surprise me" onPress={surprise} />
      </View>
      {visits > 0 && (
        <T variant="caption" faint>
          {`${counted(visits, 'visit')} · ${counted(Math.round(totalSec / 60), 'minute')} of calm`}
        </T>
      )}
    </View>
  );
}

type SceneCardProps = {
  /**
   * Typed by the keys of `sceneArt`, so each card has a picture to look up.
   */
  id: keyof typeof sceneArt;
  title: string;
  size: number;
  selected: boolean;
  onPress: () => void;
  onLongPress: () => void;
};

const INK = '#FBF7F0';
/**
 * Every card has a border this wide, transparent until it is selected, so selecting shifts
 * nothing. The picture's radius is smaller by the same amount, so its corners follow the inner
 * edge.
 */
const BORDER = 3;

function SceneCard({ id, title, size, selected, onPress, onLongPress }: SceneCardProps) {
  const { accent, onAccent, surface2 } = useTheme();
  // `useLargeText` is a hook called within the markup. It must run on each render, so keep it out
  // of conditions such as `selected &&`.
  return (
    <Tap
      haptic="selection"
      onPress={onPress}
      onLongPress={onLongPress}
      accessibilityRole="button"
      accessibilityLabel={selected ? `${title}, selected` : title}
      accessibilityHint="Long press to go there now"
      style={[styles.card, { width: size, height: 1.15 * size, borderColor: selected ? accent : 'transparent' }]}
    >
      <View style={[styles.picture, { backgroundColor: surface2 }]}>
        <Image source={sceneArt[id]} contentFit="cover" transition={250} style={StyleSheet.absoluteFill} />
        <LinearGradient colors={['rgba(0,0,0,0)', 'rgba(10,12,10,0.72)']} style={styles.shade} />
      </View>
      <T variant="bodyStrong" color={INK} numberOfLines={useLargeText() ? 2 : 1} style={styles.title}>
        {title}
      </T>
      {selected && (
        <View style={[styles.check, { backgroundColor: accent }]}>
          <Icon name="check" size={16} color={onAccent} />
        </View>
      )}
    </Tap>
  );
}

const styles = StyleSheet.create({
  list: { paddingHorizontal: space.xl, paddingTop: space.sm, paddingBottom: space.xl, gap: space.md },
  row: { gap: space.md },
  heading: { gap: space.lg, marginBottom: space.xs },
  words: { gap: space.sm },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  card: { borderRadius: radius.lg, borderWidth: BORDER },
  picture: { ...StyleSheet.absoluteFill, borderRadius: radius.lg - BORDER, overflow: 'hidden' },
  shade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: '55%' },
  title: {
    position: 'absolute',
    left: space.md,
    right: space.md,
    bottom: space.md,
    textShadowColor: 'rgba(0,0,0,0.5)',
    textShadowRadius: 6,
  },
  check: {
    position: 'absolute',
    top: space.sm,
    right: space.sm,
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
