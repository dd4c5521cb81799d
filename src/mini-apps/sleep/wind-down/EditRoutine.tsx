import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useRef } from 'react';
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
import { alpha } from '@/kit/numbers/colour';
import { screenChanges } from '@/kit/touch/secondTap';
import { DEFAULT_STEPS, MAX_LABEL, MAX_STEPS, STEP_ICONS } from './data';
import { FRAME } from './evening/SkyHeader';
import { named, type RoutineStep, useRecord } from './record';

const MOVE = LinearTransition.duration(DUR.enter).easing(EASE_IN_OUT).reduceMotion(ReduceMotion.Never);

/** Two steps that are added in one millisecond get different ids. */
let added = 0;

/** A step that is not added yet. */
export type Draft = { label: string; icon: string };
export const NO_DRAFT: Draft = { label: '', icon: STEP_ICONS[0] };

type DraftProps = { draft: Draft; onDraft: (draft: Draft) => void };

/** The steps of the routine, to be named, moved, removed and added to. */
export function EditRoutine({ draft, onDraft }: DraftProps) {
  const [{ steps }, save] = useRecord();
  const change = (how: (steps: RoutineStep[]) => RoutineStep[]) => save((now) => ({ ...now, steps: how(now.steps) }));
  const { scroll, onRow, onWrite } = useFieldAboveKeyboard();
  // However the editing ends, also with the finger still in a field.
  useEffect(() => () => save(named), [save]);

  const move = useMoves(change);
  const remove = (id: string) => {
    screenChanges(); // the next step is now under the finger
    change((steps) => steps.filter((step) => step.id !== id));
  };
  const full = steps.length >= MAX_STEPS;
  const add = () => {
    const label = draft.label.trim();
    if (!label || full) return;
    const id = `s${Date.now().toString(36)}${(added++).toString(36)}`;
    change((steps) => (steps.length < MAX_STEPS ? [...steps, { id, label, icon: draft.icon }] : steps));
    onDraft({ ...draft, label: '' });
    playSound('click-soft', { volume: 0.4 });
    haptics.light();
  };
  const rename = (id: string, label: string) => change((steps) => steps.map((step) => (step.id === id ? { ...step, label } : step)));

  return (
    <>
      <ScrollView ref={scroll} keyboardShouldPersistTaps="handled" showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
        <AddStep draft={draft} onDraft={onDraft} full={full} onAdd={add} />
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

function AddStep({ draft, onDraft, full, onAdd }: DraftProps & { full: boolean; onAdd: () => void }) {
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
          value={draft.label}
          onChangeText={(label) => onDraft({ ...draft, label })}
          onSubmitEditing={onAdd}
          style={[styles.field, { backgroundColor: theme.surface2 }]}
        />
        <IconButton icon="plus" label="Add step" color="#2A1C10" bg="#E8B470" disabled={full || !draft.label.trim()} onPress={onAdd} />
      </View>
      <View style={styles.icons}>
        {STEP_ICONS.map((icon) => (
          <Tap
            key={icon}
            onPress={() => onDraft({ ...draft, icon })}
            accessibilityRole="button"
            accessibilityLabel={`Icon ${icon}`}
            accessibilityState={{ selected: icon === draft.icon }}
            style={[styles.icon, { backgroundColor: icon === draft.icon ? '#F0C88C' : theme.surface2 }]}
          >
            <Icon name={icon} size={20} color={icon === draft.icon ? '#2A1C10' : theme.textDim} />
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
  const last = useRef({ id: '', under: '', by: 0, at: -TAP_ON_MS });
  return (pressed: string, by: -1 | 1) => {
    const at = performance.now();
    const tapsOn = last.current.under === pressed && last.current.by === by && at - last.current.at < TAP_ON_MS;
    const id = tapsOn ? last.current.id : pressed;
    change((steps) => {
      const from = steps.findIndex((step) => step.id === id);
      const other = steps[from + by];
      if (from < 0 || !other) return steps;
      last.current = { id, under: tapsOn ? pressed : other.id, by, at };
      const moved = [...steps];
      [moved[from], moved[from + by]] = [other, steps[from]];
      return moved;
    });
  };
}

type Place = { y: number; height: number };

/** The keyboard takes half of the page: the row whose name is being written moves into what is left. */
function useFieldAboveKeyboard() {
  const { height } = useArea();
  const scroll = useRef<ScrollView>(null);
  const rows = useRef(new Map<string, Place>());
  const written = useRef<string>(undefined);
  const before = useRef(height);
  useEffect(() => {
    const row = rows.current.get(written.current ?? '');
    if (row && height < before.current) scroll.current?.scrollTo({ y: row.y - (height - row.height) / 2 });
    before.current = height;
  }, [height]);
  return {
    scroll,
    onRow: (id: string, place: Place) => rows.current.set(id, place),
    onWrite: (id?: string) => {
      written.current = id;
    },
  };
}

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
