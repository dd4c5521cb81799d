/*
 * Lets the user name a new habit and choose its plant, by typing or by pressing a suggestion. The
 * form holds both values, and the field, chips and tiles only show them and report changes. A
 * ready-made suggestion sets name and plant together, while one of the user's own wordings sets
 * the name alone. Nothing reaches the parent until the button hands over the trimmed name with the
 * plant, after which the name is emptied.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, Icon, radius, space, T, Tap, useTheme } from '@/kit';
import { TextField } from '@/kit/controls/TextField';
import { readable } from '@/kit/look/skin';
import { useDraft } from '@/kit/memory/draft';
import { useOwnWords } from '@/kit/memory/ownWords';
import { useOnePress } from '../useOnePress';
import { SUGGESTIONS } from './data';
import { type Habit, MAX_NAME } from './habits';
import { MiniPlant } from './MiniPlant';
import { PLANT_KINDS, PLANTS, type PlantKind } from './plants';

/**
 * `habits` is used only to see which names and plants are taken; adding the new habit is left to
 * `onPlant`.
 */
export type AddFormProps = { habits: readonly Habit[]; onPlant: (name: string, plant: PlantKind) => void };

/** A name and a plant for a new habit. */
export function AddForm({ habits, onPlant }: AddFormProps) {
  const [name, setName] = useDraft('habit-garden', '');
  const own = useOwnWords(
    name,
    SUGGESTIONS.map((suggestion) => suggestion.name),
  );
  // Starts with the first kind that no habit has yet: if the first two kinds are growing, the
  // third is chosen. When every kind is taken it is the sunflower. Worked out once, so a later
  // change of `habits` does not overturn the user's choice.
  const [plant, setPlant] = useState(() => PLANT_KINDS.find((kind) => habits.every((habit) => habit.plant !== kind)) ?? 'sunflower');
  const once = useOnePress();
  // Compares names exactly, so a habit that differs by one letter or a capital leaves its
  // suggestion on offer.
  const free = SUGGESTIONS.filter((suggestion) => habits.every((habit) => habit.name !== suggestion.name));
  return (
    <View style={styles.all}>
      <NameField name={name} onName={setName} />
      <View style={styles.chips}>
        {own.map((words) => (
          <Suggestion key={words} name={words} plant={plant} selected={false} onPress={() => setName(words)} />
        ))}
        {free.map((suggestion) => (
          <Suggestion
            key={suggestion.name}
            {...suggestion}
            selected={name === suggestion.name}
            onPress={() => {
              // Typing the same name by hand also marks the chip as selected, but only a press
              // brings its plant along. A tile pressed afterwards still replaces that plant.
              setName(suggestion.name);
              setPlant(suggestion.plant);
            }}
          />
        ))}
      </View>
      <View style={styles.plants}>
        <T variant="label" dim>
          Choose a plant
        </T>
        <View style={styles.tiles}>
          {PLANT_KINDS.map((kind) => (
            <PlantTile key={kind} kind={kind} selected={kind === plant} onPress={() => setPlant(kind)} />
          ))}
        </View>
      </View>
      <Button
        full
        size="lg"
        icon="sprout"
        label="Plant it"
        waits={!name.trim()}
        onPress={once(() => {
          // Trimmed as in the test for `waits`, so a name of spaces alone cannot be planted and
          // the spaces around a real one are not stored.
          onPlant(name.trim(), plant);
          // Emptied only after the name has been handed over, so the next habit starts with a
          // blank field.
          setName('');
        })}
      />
    </View>
  );
}

/**
 * Focus is kept here because only the frame and the icon depend on it; the text itself belongs to
 * the form.
 */
function NameField({ name, onName }: { name: string; onName: (name: string) => void }) {
  const theme = useTheme();
  const [focused, setFocused] = useState(false);
  return (
    <View style={[styles.field, { backgroundColor: theme.surface2, borderColor: focused ? theme.accent : theme.line }]}>
      <Icon name="sprout-outline" size={22} color={focused ? theme.accent : theme.textDim} />
      <TextField
        label="Habit name"
        placeholder="A small daily act of self-care"
        value={name}
        onChangeText={onName}
        maxLength={MAX_NAME}
        returnKeyType="done"
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={styles.input}
      />
    </View>
  );
}

/**
 * What chips and tiles have in common: both are told whether they are selected and keep no state
 * of their own.
 */
type Choice = { selected: boolean; onPress: () => void };

/**
 * One look for chips and tiles, so that a selected name and a selected plant are marked alike.
 * `ink` is for the words, `frame` for border and background.
 */
function useChoiceLook(selected: boolean) {
  const theme = useTheme();
  return selected
    ? { ink: readable(theme.accent, theme.surface2), frame: { borderColor: theme.accent, backgroundColor: theme.accentSoft } }
    : { ink: theme.text, frame: { borderColor: theme.line, backgroundColor: theme.surface2 } };
}

/**
 * The dot has a petal colour of the plant that comes with the name. For the user's own words that
 * is the plant chosen at the moment, so their dots change with the tiles. The chip is at least 36
 * high, and 4 more above and below make 44 to touch.
 */
function Suggestion({ name, plant, selected, onPress }: Choice & { name: string; plant: PlantKind }) {
  const { ink, frame } = useChoiceLook(selected);
  return (
    <Tap
      onPress={onPress}
      hitSlop={4}
      accessibilityRole="button"
      accessibilityLabel={name}
      accessibilityState={{ selected }}
      style={[styles.chip, frame]}
    >
      <View style={[styles.dot, { backgroundColor: PLANTS[plant].petal2 }]} />
      <T variant="label" color={ink}>
        {name}
      </T>
    </Tap>
  );
}

/**
 * Shows the plant fully grown and watered, whatever stage a new habit begins with, so that the
 * kinds can be told apart.
 */
function PlantTile({ kind, selected, onPress }: Choice & { kind: PlantKind }) {
  const { ink, frame } = useChoiceLook(selected);
  const { name } = PLANTS[kind];
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={name}
      accessibilityState={{ selected }}
      style={[styles.plant, frame]}
    >
      <MiniPlant kind={kind} stage={5} thirsty={false} size={52} />
      <T variant="label" center numberOfLines={1} color={ink}>
        {name}
      </T>
    </Tap>
  );
}

/**
 * Tiles start at 30% of the width and grow into what is left. Four would need 120%, so there are
 * at most three in a row, and a last row with fewer has wider tiles.
 */
const styles = StyleSheet.create({
  all: { gap: space.lg },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 54,
    paddingHorizontal: space.lg,
    borderRadius: radius.md,
    borderWidth: 1.5,
  },
  input: { flex: 1, minWidth: 0, alignSelf: 'stretch' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 36,
    paddingHorizontal: space.md,
    borderRadius: radius.pill,
    borderWidth: 1,
  },
  dot: { width: 9, height: 9, borderRadius: 5 },
  plants: { gap: space.sm },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  plant: {
    flexGrow: 1,
    flexBasis: '30%',
    alignItems: 'center',
    gap: space.xs,
    paddingVertical: space.md,
    borderRadius: radius.md,
    borderWidth: 1.5,
  },
});
