// Runs lines in a browser that stays open: npm run hand <<'JS' … JS (README.md beside this)
import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, openSync, readFileSync, rmSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { text } from 'node:stream/consumers';
import { pause } from '../steps.mjs';

const here = import.meta.dirname;
if (process.stdin.isTTY) {
  console.log(readFileSync(join(here, 'README.md'), 'utf8'));
  process.exit(0);
}
const lines = await text(process.stdin);
/** Where the browser that is open says at which port it listens; several people have one each, by name. */
const door = `dist/hand/${process.argv[2] ?? 'hand'}.port`;

const ask = async () => {
  const response = await fetch(`http://127.0.0.1:${readFileSync(door, 'utf8')}`, { method: 'POST', body: lines });
  return { text: await response.text(), ok: response.ok };
};

const answer = await ask().catch(async () => {
  mkdirSync(dirname(door), { recursive: true });
  rmSync(door, { force: true });
  const log = openSync(door.replace('.port', '.log'), 'w');
  spawn('node', [join(here, 'player.mjs'), door], { detached: true, stdio: ['ignore', log, log] }).unref();
  for (let i = 0; i < 600 && !existsSync(door); i++) await pause(100);
  return ask();
});
console.log(answer.text);
process.exit(answer.ok ? 0 : 1);
