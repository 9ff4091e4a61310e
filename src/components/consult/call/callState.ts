import type { MediaStack } from '@/platform/callMedia';

import type { NetworkQuality } from './NetworkWatch';

export interface CallState {
  phase: 'connecting' | 'waiting' | 'connected' | 'reconnecting' | 'error' | 'ended';
  error: string;
  /** The other side has left a renewed offer without an answer. */
  isLost: boolean;
  /** None where the device can't carry a call, or until that is known. */
  media?: MediaStack;
  localStream?: MediaStream;
  remoteStream?: MediaStream;
  isMicOn: boolean;
  isCameraOn: boolean;
  /** Another screen lies on top: nothing is sent that the doctor can't see. */
  isCovered: boolean;
  quality: NetworkQuality;
  isAudioOnly: boolean;
  /** A call that began without video has no way to send any. */
  isModeLocked: boolean;
  /** Whether to ask the doctor to go on without video. Once dismissed it is not asked again. */
  prompt: 'down' | 'raised' | 'dismissed';
  isRemoteAudioOnly: boolean;
  remoteName: string;
  /** The live scribe runs in the web dashboard alone: nothing in this app starts it or hears from it. */
  scribe: { isRunning: boolean; hasTranscript: boolean; lines: string[] };
}

export const callAtFirst = (startAudio: boolean): CallState => ({
  phase: 'connecting',
  error: '',
  isLost: false,
  isMicOn: true,
  isCameraOn: true,
  isCovered: false,
  quality: 'good',
  isAudioOnly: false,
  isModeLocked: startAudio,
  prompt: 'down',
  isRemoteAudioOnly: false,
  remoteName: 'Patient',
  scribe: { isRunning: false, hasTranscript: false, lines: [] },
});
