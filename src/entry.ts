// The development tools ask to come first.
import '@expo/metro-runtime';
import '@/platform/startPlace';
import 'expo-router/entry';
