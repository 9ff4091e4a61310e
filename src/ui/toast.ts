import { create } from 'zustand';
import { GENERIC_ERROR_MESSAGE } from '@/core/api/errors';
import { audience } from './sending/audience';

export type ToastVariant = 'success' | 'error' | 'warning' | 'info';
export type ToastOptions = { message: string; variant?: ToastVariant; duration?: number };
export type ToastRecord = Required<ToastOptions> & { id: number };

type ToastState = {
  /** The one toast on show. A newer one replaces it, an error or a warning only once that has been read. */
  activeToast?: ToastRecord;
  /** How many sheets are open: they cover what the root draws, so each draws the toast itself. */
  activeModalHostCount: number;
};

export const useToastState = create<ToastState>(() => ({ activeModalHostCount: 0 }));
export const getToastModalHostState = useToastState.getState;

export const sheetsOpen = (): number => getToastModalHostState().activeModalHostCount;

/** For so long an error or a warning keeps its place. What comes meanwhile waits its turn, and then is read as well. */
const READ_MS = 2_500;

let lastId = 0;
let waiting: { toast: ToastRecord; isForWhoIsHere: () => boolean }[] = [];
/** Runs while the toast on show keeps its place. */
let reading: ReturnType<typeof setTimeout> | undefined;

export function publishToast(request: string | ToastOptions): void {
  const { message, variant = 'info', duration } = typeof request === 'string' ? { message: request } : request;
  const lingers = variant === 'error' || variant === 'warning';
  const toast: ToastRecord = {
    id: ++lastId,
    // What the server calls a message may be none.
    message: typeof message === 'string' && message ? message : GENERIC_ERROR_MESSAGE,
    variant,
    duration: duration ?? (lingers ? 5500 : 3500),
  };
  const saysTheSame = (other?: ToastRecord) => other?.message === toast.message && other.variant === variant;
  if (!reading || saysTheSame(getToastModalHostState().activeToast)) show(toast, lingers);
  else if (!waiting.some((other) => saysTheSame(other.toast))) waiting.push({ toast, isForWhoIsHere: audience() });
}

/** Takes the toast on show away, for the next one; without an id, those that wait as well. */
export function dismissToast(id?: number): void {
  if (id === undefined) waiting = [];
  else if (id !== getToastModalHostState().activeToast?.id) return;
  show(nextInTurn());
}

function show(activeToast: ToastRecord | undefined, keepsItsPlace = activeToast !== undefined): void {
  clearTimeout(reading);
  reading = keepsItsPlace ? setTimeout(giveWay, READ_MS) : undefined;
  useToastState.setState({ activeToast });
}

function giveWay(): void {
  reading = undefined;
  const next = nextInTurn();
  if (next) show(next);
}

function nextInTurn(): ToastRecord | undefined {
  waiting = waiting.filter(({ isForWhoIsHere }) => isForWhoIsHere());
  return waiting.shift()?.toast;
}

export const toast = {
  show: publishToast,
  success: (message: string) => publishToast({ message, variant: 'success' }),
  error: (message: string) => publishToast({ message, variant: 'error' }),
  warning: (message: string) => publishToast({ message, variant: 'warning' }),
  info: (message: string) => publishToast({ message, variant: 'info' }),
};

export type ToastApi = typeof toast;
export const useToast = (): ToastApi => toast;
