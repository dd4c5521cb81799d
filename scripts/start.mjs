/**
 * How long the app takes until its greeting can be read, against an empty app of the same framework:
 * `npm run start-time`, after `npm run build` and with nothing else running. The processor is slowed four times.
 * Cold is the first opening in a new browser profile, warm the next one in it.
 */
import { execFileSync, spawn } from 'node:child_process';
import { mkdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { chromium } from '@playwright/test';
import { findChromium } from './chromium.mjs';
import { fillStorage } from './storage.mjs';

const ROUNDS = Number(process.argv[2] ?? 7);
const EMPTY = resolve('dist/empty-app');

buildEmptyApp();
const apps = [
  { name: 'Ombri', folder: 'dist/web', port: 4175, words: /Good (morning|afternoon|evening|night)/ },
  { name: 'empty', folder: join(EMPTY, 'dist'), port: 4176, words: /Hello/ },
];
const servers = apps.map(({ folder, port }) => spawn(process.execPath, ['tests/serve.mjs', folder, String(port)], { stdio: 'inherit' }));
const browser = await chromium.launch({ executablePath: findChromium(), args: ['--enable-unsafe-swiftshader'] });
try {
  const times = { Ombri: { cold: [], warm: [] }, empty: { cold: [], warm: [] } };
  for (let round = 0; round < ROUNDS; round++) {
    for (const app of apps) {
      const [cold, warm] = await open(app);
      times[app.name].cold.push(cold);
      times[app.name].warm.push(warm);
    }
  }
  for (const load of ['cold', 'warm']) {
    const [own, empty] = [middle(times.Ombri[load]), middle(times.empty[load])];
    console.log(`${load}: Ombri ${own} ms, empty ${empty} ms, ${(own / empty).toFixed(1)} times as long`);
  }
} finally {
  await browser.close();
  for (const server of servers) server.kill();
}

async function open({ port, words }) {
  const context = await browser.newContext({ viewport: { width: 412, height: 915 }, isMobile: true, hasTouch: true });
  const url = `http://127.0.0.1:${port}/`;
  const times = [];
  for (const _load of ['cold', 'warm']) {
    const page = await context.newPage();
    if (!times.length) await fillStorage(page, { 'ombri.settings': { onboarded: true } }, url.slice(0, -1));
    const phone = await context.newCDPSession(page);
    await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    await page.goto(url, { waitUntil: 'commit' });
    times.push(await page.evaluate(readable, words.source));
    await page.waitForTimeout(500); // what is still on its way shall be there the next time
    await page.close();
  }
  await context.close();
  return times;
}

/** Runs in the page: milliseconds from its opening to the first frame with the words. */
function readable(words) {
  return new Promise((done) => {
    const look = () => {
      if (new RegExp(words).test(document.getElementById('root')?.textContent ?? '')) requestAnimationFrame((now) => done(Math.round(now)));
      else requestAnimationFrame(look);
    };
    look();
  });
}

function middle(times) {
  return times.sort((a, b) => a - b)[Math.floor(times.length / 2)];
}

function buildEmptyApp() {
  rmSync(EMPTY, { recursive: true, force: true });
  mkdirSync(join(EMPTY, 'app'), { recursive: true });
  const { name, version, dependencies } = JSON.parse(readFileSync('package.json', 'utf8'));
  writeFileSync(join(EMPTY, 'package.json'), JSON.stringify({ name, version, main: 'expo-router/entry', dependencies }));
  writeFileSync(join(EMPTY, 'app.json'), JSON.stringify({ expo: { name, slug: name, platforms: ['web'], web: { output: 'single' } } }));
  writeFileSync(
    join(EMPTY, 'app/index.js'),
    "import { Text } from 'react-native';\nexport default function Empty() {\n  return <Text>Hello</Text>;\n}\n",
  );
  symlinkSync(resolve('node_modules'), join(EMPTY, 'node_modules'));
  execFileSync('npx', ['expo', 'export', '--platform', 'web'], {
    cwd: EMPTY,
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, CI: '1', EXPO_NO_TELEMETRY: '1' },
  });
}
