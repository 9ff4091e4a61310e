const expo = require('eslint-config-expo/flat');

// Imports run down only: a floor knows those below it, and nothing in `src` knows the fixtures.
const FLOORS = ['platform', 'core', 'ui', 'components', 'routes'];

// An area may use those named before it, so no two import each other.
const AREAS = [
  ...['shared', 'shell', 'auth', 'account', 'patient-identity', 'queue', 'consult', 'care-station', 'pharmacy'],
  ...['inpatient', 'lab', 'radiology', 'records', 'delivery', 'central', 'facility', 'messaging', 'specialty'],
  ...['practice', 'training'],
];

const below = (names, folder, message) =>
  names.slice(0, -1).map((name, index) => ({
    target: `./${folder}/${name}`,
    from: names.slice(index + 1).map((above) => `./${folder}/${above}`),
    message,
  }));

const floors = [
  ...below(FLOORS, 'src', 'Imports run down: routes → components → ui → core → platform.'),
  ...below(AREAS, 'src/components', 'This area stands after yours in the list of areas, and may use yours instead.'),
  {
    target: './src/core/base',
    from: ['api', 'data', 'rules', 'session'].map((room) => `./src/core/${room}`),
    message: 'All of the core stands on its base.',
  },
  {
    target: './src/counter',
    from: ['./src/ui', './src/components', './src/routes'],
    message: "The counter's store runs without a screen.",
  },
];
const fixtures = { target: './src', from: ['./dev', './e2e'], message: 'Fixtures serve tests, never the app.' };

const DEVICE = 'The device is reached through src/platform, so that every screen runs in a browser and in a test.';

module.exports = [
  ...expo,
  { ignores: ['dist/', '.expo/', 'android/', 'expo-env.d.ts'] },
  {
    rules: {
      'import/no-restricted-paths': ['error', { zones: [...floors, fixtures] }],
      'import/first': 'error',
      'react-hooks/exhaustive-deps': 'error',
      // What the compiler can't memoise it passes over in silence.
      'react-hooks/todo': 'error',
    },
  },
  {
    files: ['**/*.ts', '**/*.tsx'],
    rules: {
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
    },
  },
  {
    files: ['**/*.test.{ts,tsx}'],
    rules: { 'import/no-restricted-paths': ['error', { zones: floors }] },
  },
  {
    files: ['src/components/**/*.{ts,tsx}'],
    ignores: ['**/*.test.{ts,tsx}'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector:
            'CallExpression[callee.name=/^(timeAgo|waitedSince|formatUpdatedAgo|isQueuePatientOnline)$/][arguments.length<2]',
          message:
            "A record that stays the same isn't drawn again, and its age stands still: give it the time of `useNow`.",
        },
        ...["Property[key.name='then']", "CallExpression[callee.property.name='then']"].flatMap((then) =>
          ["[callee.object.name='router']", '[callee.name=/^(goBackOr|openPrescription)$/]'].map((leading) => ({
            selector: `${then} CallExpression${leading}`,
            message: 'A late answer leads nowhere: success leads on through `open` or `leave`, or `useFront`.',
          })),
        ),
      ],
    },
  },
  {
    files: ['src/**/*.{ts,tsx}'],
    ignores: ['src/platform/**', '**/*.test.{ts,tsx}'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: 'react-native',
              importNames: [
                ...['Alert', 'AppState', 'BackHandler', 'Linking', 'PermissionsAndroid', 'Platform', 'Settings'],
                ...['Share', 'ToastAndroid', 'Vibration'],
              ],
              message: DEVICE,
            },
            {
              name: 'react-native',
              importNames: ['Pressable', 'TouchableHighlight', 'TouchableOpacity', 'TouchableWithoutFeedback'],
              message: 'What is pressed is a Pressable of src/ui, which takes a double tap for one press.',
            },
            { name: '@react-navigation/native', message: 'Navigation hooks come from expo-router.' },
            ...['@/ui', '@/counter'].map((name) => ({
              name,
              message:
                "That is the sibling apps' entry. Here each thing comes from its own file, so that no other is loaded.",
            })),
          ],
          patterns: [
            {
              group: ['expo-*', '!expo-router', '!expo-linear-gradient', '!expo-blur', '!expo-status-bar'],
              message: DEVICE,
            },
            { group: ['@react-native-async-storage/*', '@react-native-community/*'], message: DEVICE },
            {
              group: ['react-native-ble-manager', 'react-native-webrtc', 'react-native-incall-manager'],
              message: DEVICE,
            },
          ],
        },
      ],
    },
  },
];
