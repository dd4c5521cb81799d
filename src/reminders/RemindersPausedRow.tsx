/*
 * Shows a row with two answers, each tied directly to a call of the reminder service. It keeps no
 * state and does not check whether reminders are paused, so whoever places it decides when it
 * appears.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Row, space } from '@/kit';
import { resumeReminders, stopReminders } from './service';

/** Asks whether reminders that nobody opened are still wanted. A row of a `Group`. */
export const RemindersPausedRow = () => (
  <Row
    title="Reminders paused"
    subtitle="They didn’t seem to be landing, so Ombri stopped sending them. Want them back?"
    subtitleLines={3}
    below={
      <View style={styles.answers}>
        <Button label="Turn back on" variant="tertiary" onPress={resumeReminders} />
        <Button label="Leave them off" variant="tertiary" onPress={stopReminders} />
      </View>
    }
  />
);

const styles = StyleSheet.create({
  answers: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.lg, marginLeft: -4 },
});
