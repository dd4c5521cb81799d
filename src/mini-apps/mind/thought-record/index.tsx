/*
 * Puts the whole screen together: two tabs, the page of the current step, the footer buttons and
 * the sheet shown after saving. The step kept in the draft decides both the card and the footer; a
 * press changes the draft through `atStep`, and the new draft redraws the screen. On the last step
 * the press makes an entry from the draft, adds it to the journal, opens the sheet and empties the
 * draft. Tab, open example and result are plain component state and go when the screen closes,
 * while the draft is persisted.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import {
  Button,
  Icon,
  layout,
  playSound,
  ResultSheet,
  radius,
  Segmented,
  Shell,
  space,
  T,
  useAppTheme,
  useJournal,
  useSounds,
} from '@/kit';
import { alpha } from '@/kit/numbers/colour';
import { Desk } from '../Desk';
import { PrivacyNote } from '../PrivacyNote';
import { pageIn, pageOut } from '../pages';
import { ASH } from '../Tabletop';
import { useOnePress } from '../useOnePress';
import { HELP, STEPS } from './data';
import { atStep, canLeave, entryOf, isStarted, type Shift, shiftLine, stepOf, useDraft } from './draft';
import { ThoughtHistory } from './History';
import { Progress } from './paper';
import { PageContext, useKeyboardUp, useRevealing } from './reveal';
import { STEP_BODIES, type StepProps } from './steps';

/**
 * Two colours for each mode. `Page` takes the second one for the fade at its foot, so the two stay
 * matched when a colour is changed here.
 */
const PAPER = { light: ['#EFE7D8', '#E3D7C2'], dark: ['#22201D', '#171614'] };
/** The journal's desk, as light as the paper around it: here words stand on the wood itself. */
const PALE_ASH = { ...ASH, fallback: '#E8DCC7', veil: 0.72, edge: 'rgba(60,36,14,0.16)' };
/** Points in which the lower end of a long page melts away. */
const MELT = 28;
/**
 * 'swoosh' and 'select' are played here, the other two by the trap rows.
 */
const SOUNDS = ['swoosh', 'select', 'pop-soft', 'tick'];

type Tab = 'new' | 'history';

/** Seven small steps from a painful thought to a fairer one. */
export default function ThoughtRecordApp() {
  const { mode } = useAppTheme();
  useSounds(SOUNDS);
  const [tab, setTab] = useState<Tab>('new');
  // The name of the trap whose example is open. Held above the step card, it outlives the card
  // when steps change, and `startAfresh` can close it.
  const [example, showExample] = useState<string>();
  // Also the switch for the sheet: it is open as long as there is a result.
  const [result, setResult] = useState<Shift>();
  const { draft, ready, patchDraft, change, clear } = useDraft();
  const addThought = useJournal((s) => s.addThought);

  const goToStep = (step: number) => {
    playSound('swoosh', { volume: 0.25, rate: 1.1 });
    // `atStep` runs on the latest draft, so text typed just before the press is kept and the
    // second rating is filled in on arrival.
    change((latest) => atStep(latest, step));
  };
  // Shared by restarting and saving. It leaves `result` alone, which lets the sheet stay open over
  // a draft that is already empty.
  const startAfresh = () => {
    clear();
    showExample(undefined);
  };
  const restartRecord = () => {
    startAfresh();
    playSound('swoosh', { volume: 0.3 });
  };
  const saveRecord = () => {
    const entry = entryOf(draft);
    addThought(entry);
    // Taken from the entry, not the draft, so the sheet shows the trimmed and rounded values that
    // were saved and is not touched by the clearing that follows.
    setResult({ before: entry.intensityBefore, after: entry.intensityAfter, emotion: entry.emotion });
    startAfresh();
  };

  const keyboardUp = useKeyboardUp();
  const writing = tab === 'new';
  // The clamped index. Everything below uses this and not `draft.step`, which may point past the
  // list.
  const step = stepOf(draft);
  // Restart is offered only on the writing tab and once something has been started. The tabs give
  // way while the keyboard is up, which leaves more room for the field. The page is held back
  // until `ready`, while the footer doesn't wait for it.
  return (
    <Shell
      background={PAPER[mode]}
      keyboard
      help={HELP}
      onRestart={writing && isStarted(draft) ? restartRecord : undefined}
      footer={
        writing && (
          <View style={styles.footer}>
            {step > 0 && <Button variant="secondary" icon="arrow-left" label="Back" onPress={() => goToStep(step - 1)} />}
            <Onward key={step} step={step} skips={draft.distortions.length === 0} waits={!canLeave(draft)} {...{ goToStep, saveRecord }} />
          </View>
        )
      }
    >
      <Desk around={PAPER} light={PALE_ASH} />
      {!keyboardUp && <Tabs tab={tab} started={isStarted(draft)} onChange={setTab} />}
      {writing ? (
        ready && <Page step={step} keyboardUp={keyboardUp} {...{ draft, patchDraft, change, example, showExample }} />
      ) : (
        <ThoughtHistory onStart={() => setTab('new')} />
      )}
      <Saved result={result} onClose={() => setResult(undefined)} onHistory={() => setTab('history')} />
    </Shell>
  );
}

/**
 * The tab's label depends on whether a draft has been started, and the count follows the journal,
 * so it goes up as soon as a record is added.
 */
function Tabs({ tab, started, onChange }: { tab: Tab; started: boolean; onChange: (tab: Tab) => void }) {
  const saved = useJournal((s) => s.thoughts.length);
  return (
    <Segmented
      options={[
        { value: 'new', label: started ? 'Current record' : 'New record' },
        { value: 'history', label: `History · ${saved}` },
      ]}
      value={tab}
      onChange={(next) => {
        playSound('select', { volume: 0.3 });
        onChange(next);
      }}
      style={styles.tabs}
    />
  );
}

/**
 * `step` and `keyboardUp` are taken out here; the rest is passed through untouched to the body of
 * the step. The context lets a field deep inside that body reach this page's scroll view.
 */
function Page({ step, keyboardUp, ...props }: StepProps & { step: number; keyboardUp: boolean }) {
  const { mode } = useAppTheme();
  // The fade runs from this colour at alpha 0 to the same colour in full, so no other tint appears
  // halfway.
  const paper = PAPER[mode][1];
  const scroll = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each step begins at its top
  useEffect(() => scroll.current?.scrollTo({ y: 0, animated: false }), [step]);
  // The card is keyed by step id, so a new step mounts a new card and the page transitions run;
  // without the key one card would just change its content. `Progress` has no key and stays
  // mounted, which lets its bar glide from one share to the next.
  return (
    <PageContext value={useRevealing(scroll, content, keyboardUp)}>
      <ScrollView ref={scroll} keyboardShouldPersistTaps="handled" showsVerticalScrollIndicator={false}>
        <View ref={content} style={styles.page}>
          <Progress step={step} />
          <StepCard key={STEPS[step].id} step={step} {...props} />
          <PrivacyNote />
        </View>
      </ScrollView>
      {/* What goes on below melts away, so that it is seen that there is more. */}
      <LinearGradient colors={[alpha(paper, 0), paper]} style={styles.more} />
    </PageContext>
  );
}

function StepCard({ step, ...props }: StepProps & { step: number }) {
  // The body is looked up by step id, so a new step in `STEPS` needs an entry in `STEP_BODIES`
  // too.
  const Body = STEP_BODIES[STEPS[step].id];
  return (
    <Animated.View entering={pageIn} exiting={pageOut} style={styles.card}>
      <Heading step={step} />
      <Body {...props} />
    </Animated.View>
  );
}

/** Dark on the light paper of its step, by day and by night. */
const INK = '#2A2420';

/**
 * Steps count from 0 but are shown from 1: index 0 reads “Step 1 of 7”.
 */
function Heading({ step }: { step: number }) {
  const { icon, title, subtitle, colors } = STEPS[step];
  return (
    <LinearGradient colors={colors} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={styles.heading}>
      <Icon name={icon} size={24} color={alpha(INK, 0.7)} />
      <View style={styles.titles}>
        <View style={styles.titleLine}>
          <T variant="heading" color={INK} accessibilityRole="header" style={styles.title}>
            {title}
          </T>
          <T variant="caption" color={alpha(INK, 0.6)}>{`Step ${step + 1} of ${STEPS.length}`}</T>
        </View>
        <T variant="caption" color={alpha(INK, 0.75)} textBreakStrategy="balanced">
          {subtitle}
        </T>
      </View>
    </LinearGradient>
  );
}

/**
 * `skips` changes only the label, and only on the traps step. `waits` is not used on the last
 * step, which can be left as it is.
 */
type OnwardProps = { step: number; skips: boolean; waits: boolean; goToStep: (step: number) => void; saveRecord: () => void };

/** One button for each step: the second tap of a hurried finger must not pass over the next step, nor save. */
function Onward({ step, skips, waits, goToStep, saveRecord }: OnwardProps) {
  // The caller keys this component by step, so each step gets a fresh guard along with its button.
  const press = useOnePress();
  const { id } = STEPS[step];
  // 'rerate' takes the saving branch, and as it is the last step, `step + 1` below never runs past
  // the list. With another step after it, that step could not be reached from here.
  return id === 'rerate' ? (
    <Button icon="check" label="Save record" onPress={press(saveRecord)} style={styles.onward} />
  ) : (
    <Button
      iconRight="arrow-right"
      label={id === 'distortions' && skips ? 'Skip' : 'Next'}
      waits={waits}
      onPress={press(() => goToStep(step + 1))}
      style={styles.onward}
    />
  );
}

function Saved({ result, onClose, onHistory }: { result?: Shift; onClose: () => void; onHistory: () => void }) {
  // Closes the sheet as well as changing the tab; otherwise it would still lie over the history.
  const readRecords = () => {
    onClose();
    onHistory();
  };
  // While there is no result, subtitle and stats are simply undefined, so `shiftLine` never runs
  // without its numbers.
  return (
    <ResultSheet
      saved
      visible={!!result}
      title="Record saved"
      subtitle={result && shiftLine(result)}
      stats={
        result && [
          { label: 'Before', value: result.before },
          { label: 'After', value: result.after },
        ]
      }
      primary={{ label: 'See my records', icon: 'history', onPress: readRecords }}
      secondary={{ label: 'Done', onPress: onClose }}
      onClose={onClose}
    />
  );
}

/**
 * `MELT` is used twice on purpose: as the height of the fade and as the page's bottom padding. The
 * last line can therefore be scrolled clear of the fade. The fade takes no touches, so what lies
 * under it can still be pressed.
 */
const styles = StyleSheet.create({
  footer: { flexDirection: 'row', gap: space.md },
  onward: { flex: 1 },
  tabs: { marginHorizontal: layout.gutter, marginTop: space.xs },
  page: { paddingHorizontal: layout.gutter, paddingTop: space.lg, paddingBottom: MELT, gap: space.lg },
  more: { position: 'absolute', left: 0, right: 0, bottom: 0, height: MELT, pointerEvents: 'none' },
  card: { gap: space.lg },
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingVertical: 10,
    paddingHorizontal: space.lg,
    borderRadius: radius.md,
    boxShadow: '0 2px 5px rgba(40,22,6,0.14)',
  },
  titles: { flex: 1 },
  titleLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.md },
  title: { flexGrow: 1 },
});
