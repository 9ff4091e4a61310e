import { useAuthStore } from '@/core/session/authStore';
import { canAccountSwitchToLive, canStoreOwnerGoLive, canUserSwitchEnvironment } from '@/core/session/environment';
import type { SessionUser } from '@/core/session/sessionUser';

interface Exit {
  may: (user: SessionUser | null) => boolean;
  actionLabel: string;
  leave: () => Promise<void>;
}

const EXITS: Exit[] = [
  {
    may: canUserSwitchEnvironment,
    actionLabel: 'Exit Sandbox',
    leave: () => useAuthStore.getState().setSandboxMode(false),
  },
  {
    may: canStoreOwnerGoLive,
    actionLabel: 'Go Live',
    leave: () => useAuthStore.getState().goLiveStore(useAuthStore.getState().user?.facilityId),
  },
  {
    may: canAccountSwitchToLive,
    actionLabel: 'Go Live',
    leave: () => useAuthStore.getState().graduateAccountToLive(),
  },
];

/** The way out of the sandbox that this person has, if any. */
export function sandboxExit(user: SessionUser | null) {
  const exit = EXITS.find(({ may }) => may(user));
  // The banner stays where it didn't work.
  return exit && { actionLabel: exit.actionLabel, onActionPress: () => void exit.leave().catch(() => {}) };
}
