// Runs commands at once, prints what each said when it has ended, and fails if one of them did:  node scripts/together.mjs "tsc" "jest"
import { spawn } from 'node:child_process';

const run = (command) =>
  new Promise((done) => {
    const from = performance.now();
    const program = spawn(command, { shell: true, stdio: ['ignore', 'pipe', 'pipe'] });
    const said = [];
    program.stdout.on('data', (chunk) => said.push(chunk));
    program.stderr.on('data', (chunk) => said.push(chunk));
    program.on('close', (code) => {
      console.log(`\n> ${command}  (${((performance.now() - from) / 1000).toFixed(1)} s)`);
      process.stdout.write(Buffer.concat(said));
      done(code);
    });
  });

const codes = await Promise.all(process.argv.slice(2).map(run));
process.exitCode = codes.find((code) => code !== 0) ?? 0;
