import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, MOODS, radius, Segmented, Sheet, space, T, Tap, useTheme } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { TextField } from '@/kit/controls/TextField';
import { useDraftAbout } from '@/kit/memory/draft';
import { MiniFace } from '../MiniFace';
import { useOnePress } from '../useOnePress';
import { FAMILIES, type WheelNode } from './feelings';

const INTENSITIES = ['Mild', 'Moderate', 'Strong'].map((value) => ({ value, label: value }));

/** What the user says about a word. */
export type Logged = { mood: number; intensity: string; cause: string };

type LogSheetProps = { node?: WheelNode; onClose: () => void; onSave: (logged: Logged) => void };

export function LogSheet({ node, onClose, onSave }: LogSheetProps) {
  const shown = useLasting(node);
  return (
    <Sheet visible={!!node} onClose={onClose} title={shown ? `Feeling ${shown.name.toLowerCase()}` : 'Log feeling'}>
      {shown && <Form key={shown.name} feeling={shown.name} mood={FAMILIES[shown.family].mood} onSave={onSave} />}
    </Sheet>
  );
}

type FormProps = { feeling: string; mood: number; onSave: (logged: Logged) => void };

function Form({ feeling, mood: usual, onSave }: FormProps) {
  const theme = useTheme();
  const [cause, setCause] = useDraftAbout('emotion-wheel', feeling);
  const [intensity, setIntensity] = useState('Moderate');
  const [mood, setMood] = useState(usual);
  const once = useOnePress();
  const save = () => {
    onSave({ mood, intensity, cause });
    setCause('');
  };
  return (
    <View style={styles.form}>
      <View style={styles.part}>
        <T variant="label">What brought it on? (optional)</T>
        <TextField
          label="What brought it on?"
          value={cause}
          onChangeText={setCause}
          placeholder="A few words…"
          multiline
          maxLength={240}
          style={[styles.field, { backgroundColor: theme.surface2, borderColor: theme.line }]}
        />
      </View>
      <View style={styles.part}>
        <T variant="label">How strong is it?</T>
        <Segmented options={INTENSITIES} value={intensity} onChange={setIntensity} />
      </View>
      <View style={styles.part}>
        <T variant="label">Overall mood right now</T>
        <View style={styles.moods}>
          {MOODS.map(({ level, label, color }) => {
            const chosen = level === mood;
            return (
              <Tap
                key={level}
                onPress={() => setMood(level)}
                accessibilityRole="button"
                accessibilityLabel={`Mood ${label}`}
                accessibilityState={{ selected: chosen }}
                style={[
                  styles.mood,
                  { backgroundColor: chosen ? color : theme.surface2, borderColor: chosen ? theme.text : 'transparent' },
                ]}
              >
                <MiniFace level={level} size={26} />
                <T variant="caption" numberOfLines={1} adjustsFontSizeToFit color={chosen ? '#2A2420' : theme.textDim}>
                  {label}
                </T>
              </Tap>
            );
          })}
        </View>
      </View>
      <Button label="Save to journal" icon="check" size="lg" full onPress={once(save)} />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: space[20] },
  part: { gap: space.sm },
  field: { minHeight: 72, padding: space.md, borderRadius: radius.md, borderWidth: StyleSheet.hairlineWidth },
  moods: { flexDirection: 'row', gap: 6 },
  mood: { flex: 1, alignItems: 'center', gap: space.xs, paddingVertical: space.sm, borderRadius: radius.md, borderWidth: 1.5 },
});
