// The development tools ask to come first.
import '@expo/metro-runtime';
import '@/platform/startPlace';
// A phone takes a moment to say whether it wants less movement: asked at first use, it would be too late.
import '@/platform/motion';
// What the device knows of its user is read while the rest of the script runs: nothing is drawn before.
import './wakeUp';
// Before the router registers the app, so that all of it is laid out by one set of rules.
import '@/platform/strictLayout';
import 'expo-router/entry';
