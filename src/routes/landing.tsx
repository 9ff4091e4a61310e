import { ProLandingScreen } from '@/components/auth/welcome/ProLandingScreen';

// The first screen of most starts: imported directly, so that it shows with the app itself.
export default ProLandingScreen;
