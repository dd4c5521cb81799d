import { useNavigation } from 'expo-router';
import { Suspense, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { APP_BY_ID } from '@/catalog';
import { screenOf } from '@/catalog/screens';
import type { CatalogEntry } from '@/catalog/types';
import { AreaProvider, MiniAppContext, useTheme } from '@/kit';
import { type FrameGround, GroundContext } from '@/kit/frame/area';
import { leave } from '@/kit/frame/leave';
import { Ground } from '@/kit/frame/Shell';
import { stirring, useRestAfter } from '@/kit/touch/stir';
import { keepAwake } from '@/platform/keepAwake';
import { Boundary, Crash } from './Boundary';
import { HelpSheet } from './HelpSheet';
import { ignoreSecondTap } from './open';
import { asksForHelp, endVisit, startVisit, type Visit } from './visit';

/** Longer than the longest sit. Who has not touched the screen for so long has fallen asleep over it. */
const LEFT_ALONE_MS = 90 * 60_000;

/** Shows one mini-app and books the visit: mini-apps mount twice, this screen once. */
export function PlayScreen({ id }: { id: string }) {
  useEffect(keepAwake, []);
  useRestAfter(LEFT_ALONE_MS);
  const app = APP_BY_ID[id];
  if (!app) return <Crash onRetry={leave} onClose={leave} />;
  return (
    <View style={styles.fill} {...stirring}>
      <Play app={app} />
    </View>
  );
}

function Play({ app }: { app: CatalogEntry }) {
  const { question, answered } = useVisit(app);
  const ground = useRef<FrameGround>(undefined);
  return (
    <MiniAppContext.Provider value={app}>
      <GroundContext.Provider value={ground}>
        {question ? (
          // Whoever is asked is on the way out: nothing may sound, end or save behind the question.
          ground.current && <Ground {...ground.current} />
        ) : (
          <Boundary onClose={leave}>
            <MiniApp app={app} />
          </Boundary>
        )}
      </GroundContext.Provider>
      <HelpSheet appId={app.id} before={question?.before} visible={question?.open ?? false} onDone={answered} />
    </MiniAppContext.Provider>
  );
}

type Question = { open: boolean; before?: number; goOn: () => void };

/** Books the visit, and holds the user back for one question where it is welcome. */
function useVisit(app: CatalogEntry) {
  const navigation = useNavigation();
  const visit = useRef<Visit>(undefined);
  const [question, setQuestion] = useState<Question>();

  useEffect(() => {
    const started = startVisit(app);
    visit.current = started;
    return () => endVisit(started);
  }, [app]);

  // Apart from the visit, which must not start anew when the router hands out another `navigation`.
  useEffect(
    () =>
      navigation.addListener('beforeRemove', (event) => {
        if (!visit.current || !asksForHelp(visit.current)) return;
        event.preventDefault();
        setQuestion({ open: true, before: visit.current.moodBefore, goOn: () => navigation.dispatch(event.data.action) });
      }),
    [navigation],
  );

  const answered = () => {
    setQuestion((question) => question && { ...question, open: false });
    ignoreSecondTap();
    question?.goOn();
  };
  return { question, answered };
}

function MiniApp({ app }: { app: CatalogEntry }) {
  const [Screen] = useState(() => screenOf(app));
  return (
    <Suspense fallback={<Loading />}>
      <AreaProvider>
        <Screen />
      </AreaProvider>
    </Suspense>
  );
}

function Loading() {
  const theme = useTheme();
  return (
    <View role="main" style={[styles.loading, { backgroundColor: theme.bg }]}>
      <ActivityIndicator accessibilityLabel="Opening" color={theme.accent} />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, loading: { flex: 1, justifyContent: 'center' } });
