import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { APP_BY_ID } from '@/catalog';
import { MoodFace } from '@/catalog/views';
import { Button, haptics, MOODS, Segmented, Sheet, space, T, Tap, useJournal, useSettings } from '@/kit';
import { trackHelpAnswer } from '@/kit/memory/events';
import { useUnhurried } from '@/kit/touch/unhurried';
import { ReminderSetup } from '@/reminders/ReminderSetup';
import { type ReminderOffer, reminderOffer } from './offer';
import { type RecPref, useRecPrefs } from './recPrefs';

export type HelpSheetProps = {
  appId: string;
  /** The mood with which the visit began. */
  before?: number;
  visible: boolean;
  /** Called once, when the user has answered or wants to go. */
  onDone: () => void;
};

/** Asks how a visit went, and may offer a reminder to somebody whom the app helps. */
export function HelpSheet({ appId, before, visible, onDone }: HelpSheetProps) {
  const [offer, setOffer] = useState<ReminderOffer>();
  // Quick fingers tap twice before the sheet is gone.
  const answered = useRef(false);
  const ended = useRef(false);

  const end = () => {
    if (ended.current) return;
    ended.current = true;
    onDone();
  };

  const answer = (mood?: number) => {
    if (answered.current) return;
    answered.current = true;
    if (mood !== undefined) {
      haptics.selection();
      useJournal.getState().addMood({ mood, emotions: [], source: appId, afterPlay: true, before });
    }
    trackHelpAnswer({ appId, mood, before, pref: useSettings.getState().recPrefs[appId] });
    const next = mood === undefined ? undefined : reminderOffer();
    if (next) setOffer(next);
    else end();
  };

  const close = () => {
    answer(); // counts as skipped, unless a face was tapped before
    end();
  };

  return (
    <Sheet visible={visible} onClose={close}>
      {offer ? <Offer offer={offer} onDone={end} /> : <Question appId={appId} onAnswer={answer} />}
    </Sheet>
  );
}

/** The form appears where the faces were: a second tap on a face would change its days. */
function Offer({ offer, onDone }: { offer: ReminderOffer; onDone: () => void }) {
  const pointerEvents = useUnhurried();
  return (
    <View style={{ pointerEvents }}>
      <ReminderSetup
        type="daily"
        source="offer"
        initialAt={offer}
        title="Want a gentle nudge tomorrow?"
        body="Glad that helped. Ombri can check in around this time, quietly. Change or stop it any time in Settings."
        onDone={onDone}
      />
    </View>
  );
}

function Question({ appId, onAnswer }: { appId: string; onAnswer: (mood?: number) => void }) {
  const app = APP_BY_ID[appId];
  const { prefs, setPref } = useRecPrefs();
  return (
    <View style={styles.question}>
      <View style={styles.words}>
        <T variant="display" accessibilityRole="header">
          Did that help?
        </T>
        <T dim>{app ? `How do you feel after ${app.title}?` : 'How do you feel now?'}</T>
      </View>
      <View style={styles.faces}>
        {MOODS.map(({ level, label }) => (
          <Tap
            key={level}
            scaleTo={0.9}
            haptic={false}
            onPress={() => onAnswer(level)}
            accessibilityRole="button"
            accessibilityLabel={label}
            style={styles.face}
          >
            <MoodFace level={level} size={48} />
            <T variant="caption" dim numberOfLines={1}>
              {label}
            </T>
          </Tap>
        ))}
      </View>
      <Segmented options={PREFS} value={prefs[appId] ?? 0} onChange={(pref) => setPref(appId, pref)} />
      <Button label="Skip" variant="tertiary" onPress={() => onAnswer()} style={styles.skip} />
    </View>
  );
}

const PREFS: { value: RecPref; label: string }[] = [
  { value: -1, label: 'Less like this' },
  { value: 0, label: 'No change' },
  { value: 1, label: 'More like this' },
];

const styles = StyleSheet.create({
  question: { gap: space[20] },
  words: { gap: space.xs },
  faces: { flexDirection: 'row', justifyContent: 'space-between' },
  face: { flex: 1, alignItems: 'center', gap: space.sm },
  skip: { alignSelf: 'flex-end' },
});
