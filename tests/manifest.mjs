// Checks the generated Android project: what the app promises, and that it asks for exactly the permissions below.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/**
 * Compared in both directions: a permission missing here is a fault, and so is one listed here
 * that nothing asks for any more. The reasons are for readers; the checks use the keys alone.
 */
const PERMISSIONS = {
  'android.permission.ACCESS_NETWORK_STATE': 'expo-image looks whether there is a network; the app loads its pictures from the phone',
  'android.permission.FOREGROUND_SERVICE': 'sounds play on while the screen is dark',
  'android.permission.FOREGROUND_SERVICE_MEDIA_PLAYBACK': 'the same, since Android 14',
  'android.permission.INTERNET': 'development builds load their code from the computer; the app itself sends and fetches nothing',
  'android.permission.POST_NOTIFICATIONS': 'reminders, asked for when the user turns one on',
  'android.permission.RECEIVE_BOOT_COMPLETED': 'reminders survive a restart of the phone',
  'android.permission.VIBRATE': 'touches that can be felt',
  'android.permission.health.WRITE_MINDFULNESS': 'mindful minutes for Health Connect, when the user wants it',
};

/**
 * Paths are relative, so the script runs from the root of the project, after the Android folder
 * has been generated. Without the manifest it stops here.
 */
const manifest = readFileSync('android/app/src/main/AndroidManifest.xml', 'utf8');
/**
 * Each match holds the whole tag first and the permission's name second; the code below takes them
 * apart in that order.
 */
const permissions = (xml) => [...xml.matchAll(/<uses-permission(?:-sdk-23)?\s[^>]*?android:name="([^"]+)"[^>]*>/g)];
const removed = permissions(manifest).filter(([tag]) => tag.includes('tools:node="remove"'));
const wanted = permissions(manifest).filter((permission) => !removed.includes(permission));
/**
 * The build merges the manifests of libraries into the app's, so their permissions count as well.
 * Example apps inside packages are left out.
 */
const libraries = readdirSync('node_modules', { recursive: true })
  .filter((path) => /(^|\/)android\/src\/main\/AndroidManifest\.xml$/.test(path) && !path.includes('example'))
  .flatMap((path) => permissions(readFileSync(join('node_modules', path), 'utf8')));

const names = (found) => found.map(([, name]) => name);
/**
 * A name marked for removal in the app's manifest goes, even when a library asks for it.
 */
const asked = new Set([...names(wanted), ...names(libraries)].filter((name) => !names(removed).includes(name)));
const faults = [
  ...[...asked].filter((name) => !(name in PERMISSIONS)).map((name) => `asks for ${name}, which is not on the list`),
  ...Object.keys(PERMISSIONS)
    .filter((name) => !asked.has(name))
    .map((name) => `no longer asks for ${name}: take it off the list`),
];

/**
 * Notes the fault and goes on, so that one run reports everything that is wrong.
 */
const expect = (holds, fault) => holds || faults.push(fault);
expect(manifest.includes('android:allowBackup="false"'), 'lets the cloud back up the journal');

// Since Android 12 the cloud and somebody's new phone have rules of their own.
const ruleFile = manifest.match(/android:dataExtractionRules="@xml\/(\w+)"/)?.[1];
/**
 * A manifest that names no rules fails both checks below instead of stopping the script.
 */
const rules = ruleFile ? readFileSync(`android/app/src/main/res/xml/${ruleFile}.xml`, 'utf8') : '';
const [, cloud = ''] = rules.match(/<cloud-backup>([\s\S]*?)<\/cloud-backup>/) ?? [];
/**
 * Nine places: four in ordinary storage, the same four in device-protected storage, and the
 * external one.
 */
const places = ['root', 'file', 'database', 'sharedpref'].flatMap((place) => [place, `device_${place}`]).concat('external');
const inCloud = places.filter((place) => !cloud.includes(`<exclude domain="${place}" path="." />`));
// Each place has to be excluded in exactly this spelling. If none is missing but something is
// included, the message falls back to "what it names".
expect(!cloud.includes('<include') && inCloud.length === 0, `lets the cloud have ${inCloud.join(', ') || 'what it names'}`);
// Only an empty element passes: a rule inside it could hold back part of the data.
expect(/<device-transfer\s*\/>/.test(rules), 'leaves something behind when somebody moves to a new phone');

expect(/<service[^>]*android:foregroundServiceType="mediaPlayback"/.test(manifest), 'has no service that plays sounds on in the dark');
expect(manifest.includes('android.permission.health.WRITE_MINDFULNESS'), 'cannot write mindful minutes');

for (const fault of faults) console.error(`The Android app ${fault}.`);
if (faults.length) process.exit(1);
console.log('The Android project keeps its promises.');
