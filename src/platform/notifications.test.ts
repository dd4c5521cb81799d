/*
 * Checks that a button pressed while the app is closed reaches the listener with its
 * notification's content. defineTask is mocked, so the test can take the task out of the mock's
 * first call and run it as the system would.
 */
import { defineTask, type TaskManagerTaskExecutor } from 'expo-task-manager';
import { onAnswerInBackground } from './notifications';

jest.mock('expo-task-manager', () => ({ defineTask: jest.fn() }));

test('a button pressed while the app is closed brings all that its notification carries', async () => {
  const listener = jest.fn(async () => {});
  onAnswerInBackground(listener);
  const task: TaskManagerTaskExecutor = jest.mocked(defineTask).mock.calls[0][1];
  const run = (data: object) => task({ data, error: null, executionInfo: { eventId: '1', taskName: 'answer' } });

  // As Android hands it over: the data is text here, unlike in the responses that a running app hears.
  const content = { title: 'Breathe out', body: 'With Slime', dataString: '{"url":"/play/slime","type":"daily"}' };
  // `content` has no `data` field, so the expected object can only come from parsing dataString.
  const request = { identifier: 'ombri.daily.2026-12-17', content, trigger: null };
  await run({ actionIdentifier: 'later', notification: { date: 5, request } });
  // A payload without actionIdentifier is no answer: the single call expected below shows that the
  // listener was not run for it.
  await run({ notification: null, data: {} });
  expect(listener.mock.calls).toEqual([
    [
      {
        id: 'ombri.daily.2026-12-17',
        action: 'later',
        deliveredAt: 5,
        title: 'Breathe out',
        body: 'With Slime',
        data: { url: '/play/slime', type: 'daily' },
      },
    ],
  ]);
});
