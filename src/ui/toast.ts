import { create } from 'zustand';
import { GENERIC_ERROR_MESSAGE } from '@/core/api/errors';

export type ToastVariant = 'success' | 'error' | 'warning' | 'info';
export type ToastOptions = { message: string; variant?: ToastVariant; duration?: number };
export type ToastRecord = Required<ToastOptions> & { id: number };

type ToastState = {
  /** The one toast on show. There is no queue: a newer one replaces it. */
  activeToast?: ToastRecord;
  /** How many sheets are open: they cover what the root draws, so each draws the toast itself. */
  activeModalHostCount: number;
};

export const useToastState = create<ToastState>(() => ({ activeModalHostCount: 0 }));
export const getToastModalHostState = useToastState.getState;

let lastId = 0;

export function publishToast(request: string | ToastOptions): void {
  const { message, variant = 'info', duration } = typeof request === 'string' ? { message: request } : request;
  const lingers = variant === 'error' || variant === 'warning';
  const activeToast = {
    id: ++lastId,
    // What the server calls a message may be none.
    message: typeof message === 'string' && message ? message : GENERIC_ERROR_MESSAGE,
    variant,
    duration: duration ?? (lingers ? 5500 : 3500),
  };
  useToastState.setState({ activeToast });
}

/** Takes the toast away; given an id, only while that very toast is on show. */
export function dismissToast(id = getToastModalHostState().activeToast?.id): void {
  if (id === getToastModalHostState().activeToast?.id) useToastState.setState({ activeToast: undefined });
}

export const toast = {
  show: publishToast,
  success: (message: string) => publishToast({ message, variant: 'success' }),
  error: (message: string) => publishToast({ message, variant: 'error' }),
  warning: (message: string) => publishToast({ message, variant: 'warning' }),
  info: (message: string) => publishToast({ message, variant: 'info' }),
};

export const useToast = () => toast;
