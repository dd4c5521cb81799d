/*
 * Puts the screen together around the one object that `useWorryTime` returns, which is handed on
 * to the pages and the result sheet. During a review `Session` takes the place of the tabs;
 * otherwise `tab` chooses between the box and the next steps. The result sheet is mounted beside
 * either view and opens whenever `result` is set.
 */
import { StyleSheet, View } from 'react-native';
import { layout, ResultSheet, Segmented, Shell, space, T, useAppTheme, useSounds } from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { Board, CLOTH, SKIN } from './Board';
import { BoxPage } from './BoxPage';
import { NextSteps } from './NextSteps';
import { NO_ANSWERS } from './record';
import { Session } from './Session';
import { Settings } from './Settings';
import { SOUNDS, useWorryTime, type WorryTime as WorryTimeScreen } from './useWorryTime';
import { HELP, RESULT } from './words';

/** Worries wait in a box until their time of the day. */
export default function WorryTime() {
  const { mode } = useAppTheme();
  useSounds(SOUNDS);
  const worryTime = useWorryTime();
  const { saved, save, reviewing, reviewClock, stepOf, setStep, decide, finishReview } = worryTime;
  // During a review `settings` is false, so the length shown in the subtitle can't be changed from
  // the settings in the middle of a window.
  return (
    <Shell
      keyboard
      background={CLOTH[mode]}
      skin={SKIN[mode]}
      subtitle={reviewing ? `${saved.length}-minute window` : undefined}
      help={<Help />}
      settings={!reviewing && <Settings save={saved} setSave={save} />}
    >
      <Board />
      {reviewing ? (
        <Session worries={saved.worries} seq={reviewClock} stepOf={stepOf} onStep={setStep} onDecide={decide} onFinish={finishReview} />
      ) : (
        <Pages {...worryTime} />
      )}
      <Result {...worryTime} />
    </Shell>
  );
}

/**
 * Only the chosen page is mounted, so whatever a page keeps in local state is lost on switching
 * tabs. Two plans give the label "Next steps (2)"; with none, the number is left out.
 */
function Pages(worryTime: WorryTimeScreen) {
  const { saved, tab, setTab, finishStep } = worryTime;
  const { plans } = saved;
  return (
    <>
      <Segmented
        options={[
          { value: 'park', label: 'Worry box' },
          { value: 'plans', label: plans.length > 0 ? `Next steps (${plans.length})` : 'Next steps' },
        ]}
        value={tab}
        onChange={setTab}
        style={styles.tabs}
      />
      {tab === 'park' ? <BoxPage {...worryTime} /> : <NextSteps plans={plans} onDone={finishStep} />}
    </>
  );
}

function Result({ result, closeResult, setTab }: WorryTimeScreen) {
  // `visible` follows `result` itself, while the numbers come from the lasting value. `NO_ANSWERS`
  // stands in when there is none, so the fields can be read and `steps.length` is 0.
  const { solved, letGo, kept, steps } = useLasting(result) ?? NO_ANSWERS;
  // Offered only if `steps` has entries. By `counted` in the record, a worry solved without a
  // written step adds none, so such a review ends with "Done" even though `answered` puts a
  // default step in the plans.
  const seeSteps = () => {
    closeResult();
    setTab('plans');
  };
  return (
    <ResultSheet
      visible={!!result}
      title={RESULT.title}
      subtitle={kept > 0 ? RESULT.kept : RESULT.none}
      stats={[
        { label: 'Solved', value: solved },
        { label: 'Let go', value: letGo },
        { label: 'Kept', value: kept },
      ]}
      primary={
        steps.length > 0
          ? { label: 'See next steps', icon: 'flag-checkered', onPress: seeSteps }
          : { label: 'Done', icon: 'check', onPress: closeResult }
      }
      onClose={closeResult}
    />
  );
}

function Help() {
  // `HELP` is read by position: opening text, list of steps, closing text. The steps' own words
  // serve as keys, so no two may be the same.
  const [about, steps, end] = HELP;
  return (
    <View style={styles.help}>
      <T dim>{about}</T>
      <View style={styles.steps}>
        {steps.map((step, i) => (
          <View key={step} style={styles.step}>
            <T dim>{i + 1}.</T>
            <T dim style={styles.fill}>
              {step}
            </T>
          </View>
        ))}
      </View>
      <T dim>{end}</T>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  tabs: { marginHorizontal: layout.gutter, marginTop: space.xs },
  help: { gap: space.md },
  steps: { gap: space.sm },
  step: { flexDirection: 'row', gap: space.sm },
});
