// The phone's script engine as a program. The app itself has no use for it, so it is fetched when it is first needed.
import { execFileSync, spawn } from 'node:child_process';
import { existsSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { CACHE } from './cache.mjs';

const PACKAGE = 'hermes-engine-cli@0.12.0'; // the last that was published as a program
const folder = { linux: 'linux64-bin', darwin: 'osx-bin', win32: 'win64-bin' }[process.platform];
const program = join(CACHE, 'node_modules/hermes-engine-cli', folder, process.platform === 'win32' ? 'hermes.exe' : 'hermes');

export function findHermes() {
  if (existsSync(program)) return program;
  mkdirSync(CACHE, { recursive: true });
  execFileSync('npm', ['install', '--prefix', CACHE, '--no-save', '--no-audit', '--no-fund', PACKAGE], {
    stdio: ['ignore', 'ignore', 'inherit'],
    shell: process.platform === 'win32',
  });
  return program;
}

/** Runs a bundle and gives what it prints after the word RESULT; what comes before is an error of the scene, or its chatter. */
export function runInHermes(file, options = []) {
  return new Promise((resolve, reject) => {
    const hermes = spawn(findHermes(), ['-O', '-w', ...options, file], { timeout: 240_000 });
    const said = { stdout: '', stderr: '' };
    for (const stream of ['stdout', 'stderr']) hermes[stream].setEncoding('utf8').on('data', (text) => (said[stream] += text));
    hermes.on('error', reject).on('close', () => {
      const at = said.stdout.indexOf('RESULT');
      if (at < 0) reject(new Error(`${said.stdout}${said.stderr}`.slice(0, 1500) || 'It gave no result within four minutes.'));
      else resolve({ result: JSON.parse(said.stdout.slice(at + 6)), warnings: said.stdout.slice(0, at), ...said });
    });
  });
}
