import type { ExpoConfig } from 'expo/config';
import { withAndroidManifest, withGradleProperties, withMainActivity } from 'expo/config-plugins';

const inter = ['400Regular', '500Medium', '600SemiBold', '700Bold', '800ExtraBold'].map(
  (face) => `node_modules/@expo-google-fonts/inter/${face}/Inter_${face}.ttf`,
);

// Pages of the platform's web site that are this app's business alone: all others stay with the browser.
const ownPages = ['/pro/', '/enrollment', '/practice/join', '/practice/verify-email', '/auth/facility-setup'];
const [, webHost] = /^https:\/\/([^/:]+)/.exec(process.env.EXPO_PUBLIC_API_URL || 'https://quenmara.example') ?? [];

const config: ExpoConfig = {
  name: 'Quenmara Pro',
  slug: 'quenmara-pro',
  scheme: 'quenmara-pro',
  version: '1.0.0',
  platforms: ['android', 'web'],
  userInterfaceStyle: 'automatic',
  android: {
    package: 'com.quenmara.pro',
    // What the app keeps on the device is patient data: it must not reach a cloud backup.
    allowBackup: false,
    adaptiveIcon: { foregroundImage: './assets/logo.png', backgroundColor: '#0B1426' },
    googleServicesFile: process.env.GOOGLE_SERVICES_JSON,
    permissions: [
      ...['INTERNET', 'ACCESS_NETWORK_STATE', 'POST_NOTIFICATIONS', 'VIBRATE'],
      // A rapid test is read at its minute, also while the device sleeps.
      'SCHEDULE_EXACT_ALARM',
      // Codes, photos and calls.
      ...['CAMERA', 'RECORD_AUDIO', 'MODIFY_AUDIO_SETTINGS', 'WAKE_LOCK'],
      // A rider's position, only while the job is on screen.
      ...['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'],
    ],
    blockedPermissions: ['SYSTEM_ALERT_WINDOW', 'READ_EXTERNAL_STORAGE'].map((name) => `android.permission.${name}`),
    intentFilters: webHost
      ? [
          {
            action: 'VIEW',
            category: ['BROWSABLE', 'DEFAULT'],
            autoVerify: true,
            data: ownPages.map((pathPrefix) => ({ scheme: 'https', host: webHost, pathPrefix })),
          },
        ]
      : [],
  },
  web: { bundler: 'metro', output: 'single', name: 'Quenmara Pro' },
  plugins: [
    ['expo-router', { root: 'src/routes', sitemap: false }],
    'expo-secure-store',
    ['expo-splash-screen', { image: './assets/logo.png', imageWidth: 240, backgroundColor: '#0f172a' }],
    [
      'expo-notifications',
      // What the server sends without a channel is an alert too, not one of the system's "miscellaneous".
      { icon: './assets/notification.png', color: '#0284C7', defaultChannel: 'quenmara_default' },
    ],
    ['expo-font', { fonts: inter }],
    // Turning its camera or microphone off would take both permissions from the whole app.
    'expo-image-picker',
    ['react-native-ble-manager', { neverForLocation: true }],
  ],
  experiments: { typedRoutes: true, reactCompiler: true },
};

/**
 * An activity that Android ended and makes anew comes with its first intent: the notification or link that it was once
 * opened by would open again. And the system pictures the app for its list of recent ones before a script could cover
 * the patient on show.
 */
const discreet = withMainActivity(config, (activity) => {
  const start = 'super.onCreate(null)';
  const { contents } = activity.modResults;
  if (!contents.includes(start))
    throw new Error('The main activity starts in another way: keep patients out of the recent apps');
  activity.modResults.contents = contents.replace(
    start,
    `if (savedInstanceState != null) intent = android.content.Intent()
    ${start}
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU) setRecentsScreenshotEnabled(false)
    else window.addFlags(android.view.WindowManager.LayoutParams.FLAG_SECURE)`,
  );
  return activity;
});

/** From Android 11 on, "can it be opened" says no of every app that the manifest doesn't name. */
const neighbourly = withAndroidManifest(discreet, (android) => {
  const intent = ['quenmara', 'quenmara-counter'].map((scheme) => ({
    action: [{ $: { 'android:name': 'android.intent.action.VIEW' } }],
    data: [{ $: { 'android:scheme': scheme } }],
  }));
  const { manifest } = android.modResults;
  manifest.queries = [...(manifest.queries ?? []), { intent }];
  return android;
});

/** Up to Android 9 the picker won't start the camera app without leave to write to storage; after that nothing needs it. */
const sparing = withAndroidManifest(neighbourly, (android) => {
  const name = 'android.permission.WRITE_EXTERNAL_STORAGE';
  const { manifest } = android.modResults;
  const others = (manifest['uses-permission'] ?? []).filter(({ $ }) => $['android:name'] !== name);
  const $ = { 'android:name': name, 'android:maxSdkVersion': '28', 'tools:replace': 'android:maxSdkVersion' };
  manifest['uses-permission'] = [...others, { $ }];
  return android;
});

/** Answers kept for later and writes that wait for the network share a store: its usual 6 MB fill, and writes get lost. */
export default withGradleProperties(sparing, (properties) => {
  properties.modResults.push({ type: 'property', key: 'AsyncStorage_db_size_in_MB', value: '100' });
  return properties;
});
