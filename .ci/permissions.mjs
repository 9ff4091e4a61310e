// Holds the Android manifest to what the app has a use for: a library that asks for more is seen here first.
import { readFileSync } from 'node:fs';

const EXPECTED = new Set([
  'ACCESS_COARSE_LOCATION',
  'ACCESS_FINE_LOCATION',
  'ACCESS_NETWORK_STATE',
  'BLUETOOTH',
  'BLUETOOTH_ADMIN',
  'BLUETOOTH_CONNECT',
  'BLUETOOTH_SCAN',
  'CAMERA',
  'INTERNET',
  'MODIFY_AUDIO_SETTINGS',
  'POST_NOTIFICATIONS',
  'RECORD_AUDIO',
  'SCHEDULE_EXACT_ALARM',
  'USE_BIOMETRIC',
  'USE_FINGERPRINT',
  'VIBRATE',
  'WAKE_LOCK',
  'WRITE_EXTERNAL_STORAGE',
]);

const manifest = readFileSync(process.argv[2], 'utf8');
const asked = [...manifest.matchAll(/<uses-permission\b[^>]*>/g)]
  .filter(([tag]) => !tag.includes('tools:node="remove"'))
  .map(([tag]) => tag.match(/android:name="([^"]+)"/)[1].replace('android.permission.', ''));
const faults = [
  ...asked.filter((name) => !EXPECTED.has(name)).map((name) => `asks for ${name} without a use`),
  ...[...EXPECTED].filter((name) => !asked.includes(name)).map((name) => `doesn't ask for ${name}`),
  ...(/WRITE_EXTERNAL_STORAGE"[^>]*maxSdkVersion="28"/.test(manifest) ? [] : ['asks for storage after Android 9']),
  ...(manifest.includes('android:allowBackup="false"') ? [] : ['lets patient data into device backups']),
  ...['quenmara', 'quenmara-counter']
    .filter((scheme) => !manifest.includes(`<data android:scheme="${scheme}"/>`))
    .map((scheme) => `can't tell whether the app behind ${scheme}:// is installed`),
];
console.log(`Permissions: ${asked.join(', ')}`);
for (const fault of faults) console.error(`The Android app ${fault}`);
process.exit(faults.length ? 1 : 0);
