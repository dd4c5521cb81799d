import { Modal, ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, enterUp, space, T, useArea } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import type { GratitudeEntry } from '@/kit/memory/journal';
import { useUnhurried } from '@/kit/touch/unhurried';
import { relTime } from '../days';
import { colourOf, STAR_INKS } from './data';
import { MiniStar } from './MiniStar';
import { INK, Paper } from './Paper';

type NoteCardProps = { note?: GratitudeEntry; now: number; onBack: () => void; onAnother: () => void };

/** A note that has come out of the jar. */
export function NoteCard({ note, ...rest }: NoteCardProps) {
  const shown = useLasting(note); // while it fades
  return (
    <Modal visible={!!note} transparent statusBarTranslucent navigationBarTranslucent animationType="fade" onRequestClose={rest.onBack}>
      <View style={styles.dim}>{shown && <Card key={shown.id} note={shown} {...rest} />}</View>
    </Modal>
  );
}

function Card({ note: { text, at }, now, onBack, onAnother }: NoteCardProps & { note: GratitudeEntry }) {
  const { width } = useArea();
  const pointerEvents = useUnhurried();
  const date = new Date(at).toLocaleDateString(undefined, { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' });
  return (
    <Animated.View entering={enterUp()} style={[styles.card, { width: Math.min(360, width - 48), pointerEvents }]}>
      <Paper style={styles.paper}>
        <ScrollView contentContainerStyle={styles.words}>
          <View style={styles.when}>
            <MiniStar color={STAR_INKS[colourOf(text)]} filled />
            <T variant="label" color={INK.dim}>
              {relTime(at, now)}
            </T>
          </View>
          <T variant="quote" color={INK.text} style={styles.quote}>
            {text}
          </T>
          <T variant="caption" color={INK.dim}>
            {date}
          </T>
        </ScrollView>
      </Paper>
      <View style={styles.buttons}>
        <Button label="Put it back" variant="secondary" onPress={onBack} />
        <Button label="Another" icon="shaker-outline" onPress={onAnother} />
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  dim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(15,10,16,0.55)', padding: space.xl },
  card: { maxHeight: '100%', gap: space.xl },
  paper: { flexShrink: 1, transform: [{ rotate: '-1.5deg' }] },
  words: { padding: space.xl, gap: space.md },
  when: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  quote: { fontSize: 21, lineHeight: 30 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.md },
});
