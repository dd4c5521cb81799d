/*
 * Asks the port for its status first and spawns Expo only without a good answer, then polls until
 * one comes.
 */
import { spawn } from 'node:child_process';
import { mkdirSync, openSync } from 'node:fs';
import { pause } from './steps.mjs';

const PORT = process.env.LOOK_PORT ?? '8081';
export const server = `http://localhost:${PORT}`;

/** Reuses the running development server, or starts one that stays. */
export async function startServer() {
  const answers = () =>
    fetch(`${server}/status`).then(
      (r) => r.ok,
      () => false,
    );
  if (await answers()) return;
  mkdirSync('dist', { recursive: true });
  const log = openSync('dist/server.log', 'a');
  const env = { ...process.env, EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1', BROWSER: 'none' };
  delete env.CI; // Metro watches no files where it is set
  // Detached, unreferenced and logging to a file instead of a pipe, the server can outlive this
  // script.
  spawn('npx', ['expo', 'start', '--web', '--localhost', '--port', PORT], { detached: true, stdio: ['ignore', log, log], env }).unref();
  // 120 tries with 500 ms after each: about a minute at least.
  for (let i = 0; i < 120; i++) {
    if (await answers()) return;
    await pause(500);
  }
  console.error(`The development server did not start: see dist/server.log.`);
  process.exit(1);
}
