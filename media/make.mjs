// Makes the app's pictures and sounds anew: npm run media [-- tiles|scenes|scene-art|sound]
// With --check it tests the makers and measures what they made instead.
import { execSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const args = process.argv.slice(2);
const chosen = args.filter((arg) => arg !== '--check');
const steps = args.includes('--check') ? ['test', 'measure'] : ['make'];
const run = (command, folder) => execSync(command, { cwd: fileURLToPath(new URL(folder, import.meta.url)), stdio: 'inherit' });

for (const maker of chosen.length ? chosen : ['tiles', 'scenes', 'scene-art', 'sound', 'words']) {
  const has = (file) => existsSync(new URL(`${maker}/${file}`, import.meta.url));
  if (has('package-lock.json') && !has('node_modules')) run('npm ci', maker);
  for (const step of steps) run(`npm run ${step} --if-present`, maker);
}
run('npm run assets', '..');
