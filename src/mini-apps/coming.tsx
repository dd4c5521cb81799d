/*
 * Shows a single page built from the current mini-app's own data: `Coming` hides the shell's title
 * because `Poster` sets it as a header of its own, between the artwork and a notice, with a button
 * that calls `leave`.
 */
import { StyleSheet, View } from 'react-native';
import { AppArt } from '@/catalog/views';
import { Button, radius, Shell, space, T, useArea, useMiniApp } from '@/kit';
import { leave } from '@/kit/frame/leave';

/** Stands in for the mini-apps whose screens are still to be built. */
export default function Coming() {
  return (
    <Shell hideTitle>
      <Poster />
    </Shell>
  );
}

function Poster() {
  const app = useMiniApp();
  const { width, height } = useArea();
  // The tightest limit wins, so the words and the button keep their room: an area of 390 by 800
  // allows 280.8, 368 and 320, which gives 281.
  const side = Math.round(Math.min(0.72 * width, 0.46 * height, 320));
  return (
    <View style={styles.poster}>
      <AppArt id={app.id} colors={app.colors} icon={app.icon} width={side} radius={radius.xl} />
      <View style={styles.words}>
        <T variant="display" center accessibilityRole="header">
          {app.title}
        </T>
        <T dim center>
          {app.tagline}
        </T>
      </View>
      <T variant="caption" dim center>
        We’re still making this one. It isn’t ready to open yet.
      </T>
      <Button label="Back" variant="secondary" onPress={leave} style={styles.back} />
    </View>
  );
}

const styles = StyleSheet.create({
  poster: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space.xl, gap: space.xl },
  words: { gap: space.sm },
  back: { minWidth: 140 },
});
