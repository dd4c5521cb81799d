import { files } from '@/platform/files';
import { inInbox, writeToInbox } from './inbox';

/** Settings of the engine for developers, made by links such as ombri://play/slime?renderer=vulkan&perf=5. */
type DevOptions = {
  renderer?: 'vulkan';
  /** Seconds between two performance samples of a game. */
  perf?: number;
};

export function readDev(): DevOptions {
  if (!__DEV__) return {}; // what an older build kept
  try {
    const options = JSON.parse(files.read(inInbox('dev.json')));
    return typeof options === 'object' && options ? options : {};
  } catch {
    return {};
  }
}

/** Only in development: anybody can send a link, and what it chooses stays. */
export function readDevLink(url: string) {
  if (!__DEV__) return;
  const renderer = /[?&]renderer=(\w+)/.exec(url)?.[1];
  const perf = /[?&]perf=([\d.]+)/.exec(url)?.[1];
  if (!renderer && !perf) return;
  const options = readDev();
  if (renderer) options.renderer = renderer === 'vulkan' ? 'vulkan' : undefined;
  if (perf) options.perf = Number(perf) > 0 ? Math.max(0.5, Number(perf)) : undefined;
  writeToInbox('dev.json', JSON.stringify(options));
}
