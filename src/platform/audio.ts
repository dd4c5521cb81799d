import { File } from 'expo-file-system';
import { Platform } from 'react-native';
import { AudioContext, PlaybackNotificationManager } from 'react-native-audio-api';
import type { Audio, Player } from './audio.types';

let context: AudioContext | undefined;
let failed = false;

/** Before Android 13 the library's notice has a pause button that nobody listens to. */
const CAN_PAUSE = Number(Platform.Version) >= 33;

const playing = new Map<Player, { title: string; onPause?: () => void }>();
let shown = '';
let notice = Promise.resolve();

/** Step by step, each with what holds by then: a notice that is hidden while it is still being shown would stay. */
function updateNotice() {
  notice = notice
    .then(async () => {
      const { title = '', onPause } = playing.get('mix') ?? playing.get('scene') ?? {};
      if (title === shown) return;
      shown = title;
      if (!title) return PlaybackNotificationManager.hide();
      await PlaybackNotificationManager.show({ title, artist: 'Ombri', state: 'playing' });
      await PlaybackNotificationManager.enableControl('pause', CAN_PAUSE && onPause !== undefined);
    })
    .catch(() => {});
}

function pauseAll() {
  for (const { onPause } of [...playing.values()]) onPause?.();
}

export const audio: Audio = {
  context() {
    if (context || failed) return context;
    try {
      // The rate of all our files: another one would be fitted piece by piece, with a click between them.
      context = new AudioContext({ sampleRate: 48_000 });
      PlaybackNotificationManager.addEventListener('playbackNotificationPause', pauseAll);
    } catch {
      failed = true;
    }
    return context;
  },
  read: (uri) => new File(uri).bytes(),
  awake: () => true,
  // The notice belongs to a media service, and that service is what keeps Android from freezing the app behind a dark screen.
  playOn(player, title, onPause) {
    if (title) playing.set(player, { title, onPause });
    else playing.delete(player);
    updateNotice();
  },
};
