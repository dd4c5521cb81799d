/*
 * Draws the browser's dialogs in the app's own sheet. confirm and alert add an entry to a shared
 * queue and wait; DialogHost shows the oldest, and its buttons or closing call that entry's
 * answer, which settles the promise. DialogHost has to be mounted, or the promises stay pending.
 */
import { StyleSheet, View } from 'react-native';
import { create } from 'zustand';
import { Button, Sheet, T, useTheme } from '@/kit';
import { OnSheet, useLasting } from '@/kit/controls/Sheet';
import type { Dialogs, Question } from './dialogs.types';

type Asked = Omit<Question, 'no'> & { no?: string; answer(yes: boolean): void };

/** One is shown at a time, the oldest first. */
const useAsked = create<{ asked: Asked[] }>(() => ({ asked: [] }));

const ask = (question: Omit<Asked, 'answer'>) =>
  new Promise<boolean>((resolve) => {
    const asked: Asked = {
      ...question,
      answer(yes) {
        // Compared by identity, so two questions with the same words stay apart. Taking this one
        // out brings up the next.
        useAsked.setState((s) => ({ asked: s.asked.filter((other) => other !== asked) }));
        resolve(yes);
      },
    };
    useAsked.setState((s) => ({ asked: [...s.asked, asked] }));
  });

function DialogHost() {
  const theme = useTheme();
  const open = useAsked((s) => s.asked[0]);
  // The sheet is drawn from `shown` but answers go to `open`: once the queue is empty, a late
  // press does nothing.
  const shown = useLasting(open);
  if (!shown) return null;
  return (
    <OnSheet.Provider value>
      <Sheet visible={open !== undefined} title={shown.title} onClose={() => open?.answer(false)}>
        {shown.message ? <T dim>{shown.message}</T> : null}
        <View style={styles.buttons}>
          {shown.no ? <Button label={shown.no} variant="secondary" style={styles.button} onPress={() => open?.answer(false)} /> : null}
          <Button
            label={shown.yes}
            color={shown.destructive ? theme.danger : undefined}
            style={styles.button}
            onPress={() => open?.answer(true)}
          />
        </View>
      </Sheet>
    </OnSheet.Provider>
  );
}

export const { confirm, alert }: Dialogs = {
  confirm: ({ no = 'Cancel', ...question }) => ask({ ...question, no }),
  // Without `no` there is a single button. Closing the sheet answers false, which counts as seen
  // just like OK.
  alert: async (title, message) => void (await ask({ title, message, yes: 'OK' })),
  DialogHost,
};
export { DialogHost };

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, marginTop: 24 },
  button: { flexGrow: 1 }, // each has room for its own words
});
