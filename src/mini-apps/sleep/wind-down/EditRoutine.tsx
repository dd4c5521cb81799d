/*
 * Edits the routine in place: each letter typed, each move, removal and addition goes straight
 * into the shared record, so there is nothing to confirm or cancel. Changes are handed to save as
 * functions of the newest record, not of the one last rendered, which keeps quick actions from
 * undoing each other. The draft of a new step is held by a hook of its own and comes in as a prop.
 * Two more hooks keep what needs no rendering in refs: where the rows lie, and which step the last
 * tap on an arrow moved.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, type TextStyle, View } from 'react-native';
import Animated, { LinearTransition, ReduceMotion } from 'react-native-reanimated';
import {
  Button,
  DUR,
  EASE_IN_OUT,
  enterUp,
  fadeOut,
  haptics,
  Icon,
  IconButton,
  layout,
  playSound,
  radius,
  space,
  T,
  Tap,
  useArea,
  useTheme,
} from '@/kit';
import { TextField } from '@/kit/controls/TextField';
import { useDraft } from '@/kit/memory/draft';
import { alpha } from '@/kit/numbers/colour';
import { screenChanges } from '@/kit/touch/secondTap';
import { DEFAULT_STEPS, MAX_LABEL, MAX_STEPS, STEP_ICONS } from './data';
import { FRAME } from './evening/SkyHeader';
import { named, type RoutineStep, useRecord, withStep } from './record';

/**
 * ReduceMotion.Never makes the rows glide even when the phone asks for reduced motion, so one can
 * still follow which step went where.
 */
const MOVE = LinearTransition.duration(DUR.enter).easing(EASE_IN_OUT).reduceMotion(ReduceMotion.Never);

/** A step that is not added yet. What has been typed of its name is still there the next time. */
export function useNewStep() {
  const [, save] = useRecord();
  const [label, setLabel] = useDraft('wind-down', '');
  const [icon, setIcon] = useState(STEP_ICONS[0]);
  const add = () => {
    // Set inside the function given to save and read right after it, so that function has to run
    // before save returns. Were it put off, the step would be added without the field being
    // emptied or the sound played.
    let done = false;
    save((now) => {
      const after = withStep(now, label, icon);
      // Getting the same object back means that nothing was added; the draft then stays as it was
      // typed.
      done = after !== now;
      return after;
    });
    if (!done) return;
    // Only the name is emptied. The chosen icon stays selected for the next step.
    setLabel('');
    playSound('click-soft', { volume: 0.4 });
    haptics.light();
  };
  return { label, setLabel, icon, setIcon, add };
}

type NewStep = ReturnType<typeof useNewStep>;

type EditRoutineProps = {
  newStep: NewStep;
  /** However the editing ends, also with the finger still in a field. */
  onEnd: () => void;
};

/** The steps of the routine, to be named, moved, removed and added to. */
export function EditRoutine({ newStep, onEnd }: EditRoutineProps) {
  const [{ steps }, save] = useRecord();
  // Replaces the steps and carries over the other fields of the record.
  const change = (how: (steps: RoutineStep[]) => RoutineStep[]) => save((now) => ({ ...now, steps: how(now.steps) }));
  const { scroll, onRow, onWrite } = useFieldAboveKeyboard();
  // Keeps the newest onEnd within reach: the cleanup below is made once, at mount, and would
  // otherwise call the onEnd of the first render.
  const end = useRef(onEnd);
  end.current = onEnd;
  useEffect(() => () => end.current(), []);

  const move = useMoves(change);
  const remove = (id: string) => {
    screenChanges(); // the next step is now under the finger
    change((steps) => steps.filter((step) => step.id !== id));
  };
  // The text is saved as it is typed, even while it is empty; `named` gets the record once the
  // field is left.
  const rename = (id: string, label: string) => change((steps) => steps.map((step) => (step.id === id ? { ...step, label } : step)));

  return (
    <>
      <ScrollView ref={scroll} keyboardShouldPersistTaps="handled" showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
        <AddStep {...newStep} full={steps.length >= MAX_STEPS} />
        {steps.map((step, index) => (
          <Animated.View
            key={step.id}
            layout={MOVE}
            entering={enterUp()}
            exiting={fadeOut()}
            onLayout={({ nativeEvent }) => onRow(step.id, nativeEvent.layout)}
          >
            <StepRow
              step={step}
              index={index}
              last={index === steps.length - 1}
              onMove={(by) => move(step.id, by)}
              onRemove={() => remove(step.id)}
              onRename={(label) => rename(step.id, label)}
              onFocus={() => onWrite(step.id)}
              onBlur={() => {
                // From here on no row counts as being written, so a later change of height does
                // not scroll back to this one.
                onWrite();
                save(named);
              }}
            />
          </Animated.View>
        ))}
        <Button label="Restore the default routine" icon="restore" variant="ghost" onPress={() => change(() => DEFAULT_STEPS)} />
      </ScrollView>
      <LinearGradient colors={[FRAME[0], alpha(FRAME[0], 0)]} style={[styles.edge, { top: 0 }]} />
      <LinearGradient colors={[alpha(FRAME[1], 0), FRAME[1]]} style={[styles.edge, { bottom: 0 }]} />
    </>
  );
}

/**
 * The button waits while the list is full or the name is blank. The done key calls add without
 * asking for either, so there it rests on withStep giving back the same record when nothing is to
 * be added.
 */
function AddStep({ label, setLabel, icon: chosen, setIcon, add, full }: NewStep & { full: boolean }) {
  const theme = useTheme();
  return (
    <View style={[styles.add, { backgroundColor: theme.surface }]}>
      <T variant="label" dim>
        {full ? `Add a step (max ${MAX_STEPS})` : 'Add a step'}
      </T>
      <View style={styles.row}>
        <TextField
          label="New step name"
          placeholder="e.g. Read a few pages"
          maxLength={MAX_LABEL}
          returnKeyType="done"
          value={label}
          onChangeText={setLabel}
          onSubmitEditing={add}
          style={[styles.field, { backgroundColor: theme.surface2 }]}
        />
        <IconButton icon="plus" label="Add step" color="#2A1C10" bg="#E8B470" waits={full || !label.trim()} onPress={add} />
      </View>
      <View style={styles.icons}>
        {STEP_ICONS.map((icon) => (
          <Tap
            key={icon}
            onPress={() => setIcon(icon)}
            accessibilityRole="button"
            accessibilityLabel={`Icon ${icon}`}
            accessibilityState={{ selected: icon === chosen }}
            style={[styles.icon, { backgroundColor: icon === chosen ? '#F0C88C' : theme.surface2 }]}
          >
            <Icon name={icon} size={20} color={icon === chosen ? '#2A1C10' : theme.textDim} />
          </Tap>
        ))}
      </View>
    </View>
  );
}

type StepRowProps = {
  step: RoutineStep;
  index: number;
  last: boolean;
  onMove: (by: -1 | 1) => void;
  onRemove: () => void;
  onRename: (label: string) => void;
  onFocus: () => void;
  onBlur: () => void;
};

/**
 * The field is multiline only for the looks: a line break turns into a space, so that "Read\na
 * book" is saved as "Read a book".
 */
function StepRow({ step: { label, icon }, index, last, onMove, onRemove, onRename, onFocus, onBlur }: StepRowProps) {
  const theme = useTheme();
  return (
    <View style={styles.row}>
      <Icon name={icon} size={20} color={theme.textDim} />
      <TextField
        label={`Step ${index + 1} name`}
        multiline // a long name takes two lines
        blurOnSubmit
        returnKeyType="done"
        maxLength={MAX_LABEL}
        value={label}
        onChangeText={(text) => onRename(text.replaceAll('\n', ' '))}
        onFocus={onFocus}
        onBlur={onBlur}
        style={[styles.field, styles.name, { backgroundColor: theme.surface }]}
      />
      <View style={styles.buttons}>
        <IconButton icon="chevron-up" label="Move up" size={36} disabled={index === 0} onPress={() => onMove(-1)} />
        <IconButton icon="chevron-down" label="Move down" size={36} disabled={last} onPress={() => onMove(1)} />
        <IconButton icon="trash-can-outline" label={`Remove ${label}`} size={36} color="#E39A86" onPress={onRemove} />
      </View>
    </View>
  );
}

/** Quicker than this, another tap on an arrow belongs to the one before. */
const TAP_ON_MS = 900;

/**
 * Moves a step up or down. After the first tap on an arrow, the step that has made room lies under the finger: who taps on means the
 * same step as before.
 */
function useMoves(change: (how: (steps: RoutineStep[]) => RoutineStep[]) => void) {
  // Starting at -900 keeps the very first tap from counting as a second one: even at 0 ms on the
  // clock the distance is 900, which is not below the limit.
  const last = useRef({ id: '', under: '', by: 0, at: -TAP_ON_MS });
  return (pressed: string, by: -1 | 1) => {
    const at = performance.now();
    // Tapping on takes the same row under the finger, the same direction and less than 900 ms.
    // With A, B, C, a tap on A's down arrow gives B, A, C and leaves B under the finger; a quick
    // second tap lands on B but moves A again, to B, C, A.
    const tapsOn = last.current.under === pressed && last.current.by === by && at - last.current.at < TAP_ON_MS;
    const id = tapsOn ? last.current.id : pressed;
    change((steps) => {
      const from = steps.findIndex((step) => step.id === id);
      const other = steps[from + by];
      // Past either end `other` is undefined and the list stays as it is. The test of `from` is
      // needed as well: for a step that is gone it is -1, and moving down would then find the
      // first step as `other`.
      if (from < 0 || !other) return steps;
      // Noted only when a step really moves, and the time counts anew from each such tap. From the
      // second tap on the row under the finger no longer changes, because the moving step is
      // already farther away, so `under` stays the pressed one.
      last.current = { id, under: tapsOn ? pressed : other.id, by, at };
      // The swap happens in a copy; the list that was handed in belongs to the record and must not
      // change in place.
      const moved = [...steps];
      [moved[from], moved[from + by]] = [other, steps[from]];
      return moved;
    });
  };
}

/**
 * As onLayout reports it: y counts from the top of the scrolled content, not of the screen.
 */
type Place = { y: number; height: number };

/** The keyboard takes half of the page: the row whose name is being written moves into what is left. */
function useFieldAboveKeyboard() {
  const { height } = useArea();
  const scroll = useRef<ScrollView>(null);
  const rows = useRef(new Map<string, Place>());
  const written = useRef<string>(undefined);
  // The height at the last run of the effect. Only a shrinking area scrolls; when the keyboard
  // goes away the page stays where it is.
  const before = useRef(height);
  useEffect(() => {
    const row = rows.current.get(written.current ?? '');
    // Puts the middle of the row in the middle of the area: a row 44 high at 600, with 400 left to
    // see, scrolls to 600 - (400 - 44) / 2 = 422.
    if (row && height < before.current) scroll.current?.scrollTo({ y: row.y - (height - row.height) / 2 });
    before.current = height;
  }, [height]);
  return {
    scroll,
    // Called again whenever a row is laid out, so after a move or a removal the map has the new
    // places.
    onRow: (id: string, place: Place) => rows.current.set(id, place),
    onWrite: (id?: string) => {
      written.current = id;
    },
  };
}

/**
 * The edges lie over the list but let touches through to the rows. With minWidth 0 a field can
 * shrink to make room for the buttons beside it.
 */
const styles = StyleSheet.create({
  edge: { position: 'absolute', left: 0, right: 0, height: space.md, pointerEvents: 'none' }, // rows melt into the frame
  page: { paddingHorizontal: layout.gutter, paddingVertical: space.md, gap: space.sm },
  add: { padding: space.lg, gap: space.md, borderRadius: radius.lg, marginBottom: space.md },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  field: { flex: 1, minWidth: 0, minHeight: 44, paddingHorizontal: space.md, borderRadius: radius.md },
  name: { paddingVertical: 11, paddingHorizontal: 10, textAlignVertical: 'center', fieldSizing: 'content' } as TextStyle, // in a browser, fields don't grow by themselves
  icons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  icon: { width: 44, height: 44, borderRadius: radius.pill, alignItems: 'center', justifyContent: 'center' },
  buttons: { flexDirection: 'row' },
});
