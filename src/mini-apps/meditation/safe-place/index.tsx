import { StyleSheet, View } from 'react-native';
import { formatTime, ResultSheet, Shell, space, T } from '@/kit';
import { useSeconds } from '@/kit/canvas/scene';
import { useLasting } from '@/kit/controls/Sheet';
import { Choice } from '@/kit/controls/settings';
import { Accent } from '../guided/Accent';
import { useWorld } from '../landscapes/World';
import { WORLDS } from '../landscapes/worlds';
import { NIGHT } from './art';
import { Chooser, Go } from './Chooser';
import { HELP } from './moods';
import { Place } from './Place';
import { titleOf } from './scenes';
import { useSafePlace, useVisit, type Visiting } from './useVisit';
import { LENGTHS } from './visit';

/** A painted place to rest in for a few minutes. */
export default function SafePlace() {
  const visiting = useVisit();
  const { visit, controls, left, begin } = visiting;
  const { dark, background } = useWorld(WORLDS['safe-place']);
  const seconds = useSeconds({ paused: !visit });
  const frame = { help: <Help />, settings: <Settings visiting={!!visit} /> };

  if (visit) {
    return (
      <Shell
        {...frame}
        key="visit"
        background={NIGHT}
        title={titleOf(visit.scene)}
        subtitle={`${formatTime(left)} left`}
        hideTitle={!controls}
      >
        <Place visiting={visiting} scene={visit.scene} seconds={seconds} />
      </Shell>
    );
  }
  const green = dark ? '#A8D5C2' : '#2F6B58';
  return (
    <Shell
      {...frame}
      key="chooser"
      background={background}
      footer={
        <Accent color={green}>
          <Go onGo={begin} />
        </Accent>
      }
    >
      <Accent color={green}>
        <Chooser onGo={begin} />
        <Result visiting={visiting} />
      </Accent>
    </Shell>
  );
}

function Result({ visiting: { finished, begin, closeResult } }: { visiting: Visiting }) {
  const [{ visits, totalSec }] = useSafePlace();
  const last = useLasting(finished);
  return (
    <ResultSheet
      visible={!!finished}
      title="Welcome back"
      subtitle={last && `You spent ${formatTime(last.ms)} in ${titleOf(last.scene) ?? 'your safe place'}. It's always here for you.`}
      stats={[
        { label: 'Visits', value: visits },
        { label: 'Minutes', value: Math.round(totalSec / 60) },
      ]}
      primary={{ label: 'Stay a little longer', icon: 'play', onPress: () => last && begin(last.scene) }}
      secondary={{ label: 'Choose another place', onPress: closeResult }}
      onClose={closeResult}
    />
  );
}

const MINUTES = LENGTHS.map((value) => ({ value, label: `${value} min` }));
const ON_OFF = [
  { value: true, label: 'On' },
  { value: false, label: 'Off' },
];

function Settings({ visiting }: { visiting: boolean }) {
  const [{ minutes, guidance, particles, sound }, save] = useSafePlace();
  return (
    <View style={styles.settings}>
      <Choice label="Length" options={MINUTES} value={minutes} onChange={(minutes) => save((now) => ({ ...now, minutes }))} />
      <Choice label="Guidance prompts" options={ON_OFF} value={guidance} onChange={(guidance) => save((now) => ({ ...now, guidance }))} />
      <Choice
        label="Floating particles"
        options={ON_OFF}
        value={particles}
        onChange={(particles) => save((now) => ({ ...now, particles }))}
      />
      <Choice label="Nature sounds" options={ON_OFF} value={sound} onChange={(sound) => save((now) => ({ ...now, sound }))} />
      {visiting && (
        <T variant="caption" faint>
          A new length applies to your next visit.
        </T>
      )}
    </View>
  );
}

const Help = () => (
  <View style={styles.help}>
    {HELP.map((paragraph) => (
      <T key={paragraph} dim>
        {paragraph}
      </T>
    ))}
  </View>
);

const styles = StyleSheet.create({
  settings: { gap: space.xl },
  help: { gap: space.md },
});
