import type { ComponentType } from 'react';
import { NativeModules } from 'react-native';

/** What a call needs of the device, in the browser's terms, which the Android library follows. */
export interface MediaStack {
  /** The microphone, and the front camera if asked for. Fails when either is refused. */
  capture: (withVideo: boolean) => Promise<MediaStream>;
  /** Gives back all that a capture holds. */
  release: (stream: MediaStream) => void;
  createPeer: (iceServers: RTCIceServer[]) => RTCPeerConnection;
  /** Leads the sound to the loudspeaker or the ear, until what it gives is called. */
  routeSound: (media: 'audio' | 'video') => () => void;
  /** Fills its parent, cropped. It is silent. */
  Video: ComponentType<{ stream: MediaStream; isSelfView?: boolean }>;
  /** Lets the other party be heard while it is drawn. */
  Sound: ComponentType<{ stream: MediaStream }>;
}

/** A build may lack the library's native side, without which importing it throws. */
export const findMediaStack = async (): Promise<MediaStack | undefined> =>
  NativeModules.WebRTCModule ? (await import('./webrtc')).webrtc : undefined;
