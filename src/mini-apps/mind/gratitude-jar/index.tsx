import { LinearGradient } from 'expo-linear-gradient';
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, enterUp, fadeIn, fadeOut, ResultSheet, Sheet, Shell, space, T, useArea, useJournal, useSounds } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { AreaContext } from '@/kit/frame/area';
import { alpha } from '@/kit/numbers/colour';
import { JarScene } from './JarScene';
import { NoteCard } from './NoteCard';
import { NoteList } from './NoteList';
import { filled, type JarState, SOUNDS, useJar } from './useJar';
import { WriteView } from './WriteView';
import { HELP } from './words';

const EVENING = ['#3A2B2A', '#2A1D17'];
/** Lies over the room while somebody writes. */
const DUSK = [alpha(EVENING[0], 0.92), alpha(EVENING[1], 0.92)] as const;

/** Good things, folded into paper stars and kept in a jar. */
export default function GratitudeJar() {
  const jar = useJar(useArea().width > 0);
  useSounds(SOUNDS);

  const { phase, notes, now, listed, list, go, readAfter } = jar;
  return (
    <Shell
      keyboard
      background={EVENING}
      actions={[{ icon: 'format-list-bulleted', label: 'All notes', onPress: () => list(true) }]}
      help={HELP}
      footer={phase.at === 'writing' ? <WriteButtons {...jar} /> : <JarButtons {...jar} />}
    >
      <Room>
        <JarScene jar={jar} />
      </Room>
      {phase.at === 'writing' && (
        <Animated.View entering={fadeIn()} exiting={fadeOut()} style={StyleSheet.absoluteFill}>
          <LinearGradient colors={DUSK} style={StyleSheet.absoluteFill} />
          <WriteView draft={jar.draft} prompt={jar.prompt} onDraft={jar.write} onShuffle={jar.shuffle} />
        </Animated.View>
      )}
      {jar.emptyTold && phase.at === 'jar' && <EmptyToast />}
      <NoteCard
        note={phase.at === 'reading' ? phase.note : undefined}
        now={now}
        onBack={() => go('jar')}
        onAnother={() => readAfter(250)}
      />
      <Folded phase={phase} onRead={() => readAfter(400)} onClose={() => go('jar')} />
      <Sheet visible={listed} onClose={() => list(false)} title={`${notes.length} good thing${notes.length === 1 ? '' : 's'}`}>
        <NoteList list={notes} now={now} onRemove={(id) => useJournal.getState().remove('gratitude', id)} />
      </Sheet>
    </Shell>
  );
}

/** Keeps its size while the keyboard takes some of the area: what is painted for a size would be painted anew. */
function Room({ children }: { children: React.ReactNode }) {
  const area = useArea();
  const [whole, setWhole] = useState(area);
  if (whole !== area && !Keyboard.isVisible()) setWhole(area);
  return <AreaContext.Provider value={whole}>{children}</AreaContext.Provider>;
}

const JarButtons = ({ phase, go, shakeJar }: JarState) => {
  const disabled = phase.at !== 'jar';
  return (
    <View style={styles.buttons}>
      <Button label="Add good things" icon="pencil-outline" disabled={disabled} onPress={() => go('writing')} style={styles.wide} />
      <Button
        label="Read one"
        icon="star-shooting-outline"
        variant="secondary"
        disabled={disabled}
        onPress={shakeJar}
        style={styles.button}
      />
    </View>
  );
};

const WriteButtons = ({ draft, go, startFold }: JarState) => {
  const n = filled(draft).length;
  return (
    <View style={styles.buttons}>
      <Button label="Back" icon="arrow-left" variant="secondary" onPress={() => go('jar')} style={styles.button} />
      <Button
        label={n > 1 ? `Fold ${n} stars` : 'Fold into a star'}
        icon="star-four-points-outline"
        waits={n === 0}
        onPress={startFold}
        style={styles.wide}
      />
    </View>
  );
};

const EmptyToast = () => (
  <Animated.View entering={enterUp()} exiting={fadeOut()} style={styles.toast}>
    <T variant="caption" center color="#FFF3E6" accessibilityLiveRegion="polite">
      Your jar is empty — add your first good thing.
    </T>
  </Animated.View>
);

function Folded({ phase, onRead, onClose }: Pick<JarState, 'phase'> & { onRead: () => void; onClose: () => void }) {
  const result = phase.at === 'folded' ? phase : undefined;
  const { count, total } = useLasting(result) ?? { count: 0, total: 0 };
  return (
    <ResultSheet
      visible={!!result}
      title={count > 1 ? `${count} stars folded` : 'Star folded'}
      subtitle={`Your jar now holds ${total} good thing${total === 1 ? '' : 's'}.`}
      stats={[{ label: 'In the jar', value: total }]}
      primary={{ label: 'Read a random note', icon: 'star-shooting-outline', onPress: onRead }}
      secondary={{ label: 'Done', onPress: onClose }}
      onClose={onClose}
    />
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  // Where letters are so large that they stand below each other, both fill their row.
  button: { flexGrow: 1, paddingHorizontal: space.md },
  wide: { flexGrow: 1000, paddingHorizontal: space.md },
  toast: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    padding: space.md,
    backgroundColor: 'rgba(20,14,20,0.85)',
    pointerEvents: 'none',
  },
});
