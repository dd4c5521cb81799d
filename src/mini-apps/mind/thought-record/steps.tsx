import { type ComponentType, useContext, useRef, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { haptics, Icon, radius, Slider, space, T, Tap, useArea, useTheme } from '@/kit';
import { usePending } from '@/kit/controls/Slider';
import { TextField } from '@/kit/controls/TextField';
import { useOwnWords } from '@/kit/memory/ownWords';
import { PaperChip } from '../PaperChip';
import { BALANCED_QS, EMOTIONS, EVIDENCE_QS, EXAMPLES, STARTERS, type StepId } from './data';
import { hasOwnEmotion, type ThoughtDraft, withStarter } from './draft';
import { Gauge } from './Gauge';
import { Field, HAND, MiniBars, Paper, Questions, Quote } from './paper';
import { PageContext, useRevealed } from './reveal';
import { Traps } from './Traps';

export type StepProps = {
  draft: ThoughtDraft;
  patchDraft: (patch: Partial<ThoughtDraft>) => void;
  change: (next: (draft: ThoughtDraft) => ThoughtDraft) => void;
  /** The trap whose example is open. */
  example?: string;
  showExample: (name?: string) => void;
};

export const STEP_BODIES: Record<StepId, ComponentType<StepProps>> = {
  situation: Situation,
  thought: Thought,
  emotion: Emotion,
  distortions: Traps,
  evidence: Evidence,
  balanced: Balanced,
  rerate: Rerate,
};

function Situation({ draft, patchDraft }: StepProps) {
  return (
    <Field
      label="The situation"
      value={draft.situation}
      onChange={(situation) => patchDraft({ situation })}
      placeholder={EXAMPLES.situation}
      min={140}
    />
  );
}

function Thought({ draft, patchDraft }: StepProps) {
  return (
    <>
      {draft.situation !== '' && (
        <Quote>
          <T variant="caption" faint numberOfLines={3}>
            {draft.situation}
          </T>
        </Quote>
      )}
      <Field
        label="The automatic thought"
        value={draft.thought}
        onChange={(thought) => patchDraft({ thought })}
        placeholder={EXAMPLES.thought}
        min={140}
      />
      <T variant="caption" faint>
        Tip: if there are several thoughts, choose the one that stings the most — the “hot” thought.
      </T>
    </>
  );
}

function Emotion({ draft, patchDraft }: StepProps) {
  const { emotion, before } = draft;
  const own = useOwnWords(emotion, EMOTIONS);
  const { reveal } = useContext(PageContext);
  const rating = useRef<View>(null);
  const choose = (name: string) => {
    patchDraft({ emotion: emotion === name ? '' : name, customEmotion: false });
    // On a short phone nobody would know that there is something to rate below.
    if (!emotion && rating.current) reveal(rating.current);
  };
  return (
    <>
      <View style={styles.chips}>
        {EMOTIONS.map((name) => (
          <PaperChip key={name} label={name} selected={emotion === name} selectedIcon="check" onPress={() => choose(name)} />
        ))}
        {own.map((name) => (
          <PaperChip key={name} label={name} selected={false} onPress={() => patchDraft({ emotion: name, customEmotion: true })} />
        ))}
      </View>
      <OwnEmotion draft={draft} patchDraft={patchDraft} />
      <View ref={rating}>
        <Rating
          question={`How intense${emotion ? ` was “${emotion.toLowerCase()}”` : ''}?`}
          dial="Intensity"
          slider="Intensity before"
          value={before}
          onRate={(value) => patchDraft({ before: value })}
        />
      </View>
    </>
  );
}

function OwnEmotion({ draft, patchDraft }: Pick<StepProps, 'draft' | 'patchDraft'>) {
  const theme = useTheme();
  const own = hasOwnEmotion(draft);
  const { box, field } = useRevealed();
  return (
    <View ref={box}>
      <TextField
        {...field}
        label="Custom emotion"
        value={own ? draft.emotion : ''}
        onChangeText={(emotion) => patchDraft({ emotion, customEmotion: true })}
        placeholder="Or name it yourself…"
        maxLength={40}
        style={[styles.ownEmotion, { backgroundColor: theme.surface, borderColor: own ? theme.accent : theme.line }]}
      />
    </View>
  );
}

function Evidence({ draft, patchDraft }: StepProps) {
  const [asking, setAsking] = useState(false);
  return (
    <>
      <Quote label="The thought">
        <T style={styles.said}>“{draft.thought}”</T>
      </Quote>
      <Field
        label="Evidence that supports it"
        value={draft.evidenceFor}
        onChange={(evidenceFor) => patchDraft({ evidenceFor })}
        placeholder="Facts only — what actually happened?"
      />
      <Field
        label="Evidence that doesn't"
        value={draft.evidenceAgainst}
        onChange={(evidenceAgainst) => patchDraft({ evidenceAgainst })}
        placeholder="Anything that doesn't fit the thought, however small."
      />
      <Stuck asking={asking} onPress={() => setAsking(!asking)} />
      {asking && <Questions items={EVIDENCE_QS} icon="help-circle-outline" />}
    </>
  );
}

function Stuck({ asking, onPress }: { asking: boolean; onPress: () => void }) {
  const { accent } = useTheme();
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={asking ? 'Hide helpful questions' : 'Show helpful questions'}
      accessibilityState={{ expanded: asking }}
      style={styles.stuck}
    >
      <Icon name="help-circle-outline" size={18} color={accent} />
      <T variant="label" color={accent}>
        {asking ? 'Hide questions' : 'Stuck? Helpful questions'}
      </T>
    </Tap>
  );
}

function Balanced({ draft, patchDraft, change }: StepProps) {
  const insert = (starter: string) => change((latest) => ({ ...latest, balanced: withStarter(latest.balanced, starter) }));
  return (
    <>
      <Quote label="Instead of">
        <T style={styles.said}>“{draft.thought}”</T>
      </Quote>
      <Field
        label="A balanced thought"
        value={draft.balanced}
        onChange={(balanced) => patchDraft({ balanced })}
        placeholder={EXAMPLES.balanced}
        min={150}
      />
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.starters}
        contentContainerStyle={styles.starterRow}
      >
        {STARTERS.map((starter) => (
          <PaperChip key={starter} label={starter} onPress={() => insert(starter)} />
        ))}
      </ScrollView>
      <Questions items={BALANCED_QS} icon="lightbulb-on-outline" />
    </>
  );
}

function Rerate({ draft, patchDraft }: StepProps) {
  const { accent } = useTheme();
  const { emotion, before, after, balanced } = draft;
  return (
    <>
      <Quote label="Your balanced thought" color={accent}>
        <T style={styles.said}>“{balanced}”</T>
      </Quote>
      <Rating
        question={`How ${emotion ? emotion.toLowerCase() : 'intense'} do you feel now?`}
        dial="Intensity now"
        slider="Intensity now"
        value={after}
        before={before}
        onRate={(value) => patchDraft({ after: value, afterSet: true })}
      />
    </>
  );
}

type RatingProps = { question: string; dial: string; slider: string; value: number; before?: number; onRate: (value: number) => void };

/** A dial over a slider. With an earlier rating, both stand below as bars. */
function Rating({ question, dial, slider, value, before, onRate }: RatingProps) {
  const { width } = useArea();
  const { height } = useWindowDimensions();
  const [shown, moves] = usePending(value, (rated) => {
    haptics.light();
    onRate(rated);
  });
  // On a short phone the slider below must still be in sight.
  const size = Math.min(width - 48, 320, 0.35 * height);
  return (
    <Paper style={styles.rating}>
      <T variant="label" center>
        {question}
      </T>
      <Gauge value={shown} before={before} width={size} label={dial} />
      <View style={styles.below}>
        <Slider value={shown} min={0} max={100} step={1} label={slider} {...moves} />
        {before !== undefined && <MiniBars before={Math.round(before)} after={Math.round(shown)} />}
      </View>
    </Paper>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  ownEmotion: { minHeight: 48, paddingHorizontal: space.lg, borderWidth: 1, borderRadius: radius.md },
  said: { fontFamily: HAND },
  stuck: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.sm },
  // To the edges of the screen, so that it is seen that there are more.
  starters: { marginHorizontal: -space.xl, flexGrow: 0 },
  starterRow: { paddingHorizontal: space.xl, paddingBottom: space.sm, gap: space.sm },
  rating: { paddingVertical: space.lg, gap: space.sm },
  below: { paddingHorizontal: space.xl, gap: space.md },
});
