import { PermissionsAndroid, Platform, StyleSheet } from 'react-native';
import InCallManager from 'react-native-incall-manager';
import * as Rtc from 'react-native-webrtc';

import type { MediaStack } from './callMedia';

// The library's classes behave as the browser's do, but are declared on their own: hence the casts.
const own = (stream: MediaStream) => stream as unknown as Rtc.MediaStream;

function release(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
  own(stream).release();
}

const refused = (device: string) => new Error(`Allow the ${device} in the device's settings, then try again.`);

/** From Android 12 on, sound reaches a Bluetooth headset only with leave to connect. Refused, the call goes on without. */
async function askForHeadset(): Promise<void> {
  if (Number(Platform.Version) < 31) return;
  await PermissionsAndroid.request(PermissionsAndroid.PERMISSIONS.BLUETOOTH_CONNECT).catch(() => {});
}

/** Android's media. Reached only through `findMediaStack`. */
export const webrtc: MediaStack = {
  async capture(withVideo) {
    const wanted = { audio: true, video: withVideo && { facingMode: 'user' } };
    const stream = (await Rtc.mediaDevices.getUserMedia(wanted).catch((failure: { name?: string }) => {
      throw failure.name === 'SecurityError'
        ? refused(withVideo ? 'microphone and the camera' : 'microphone')
        : failure;
    })) as unknown as MediaStream;
    // With one of the two permissions refused the capture succeeds, without that track.
    const lacks = !stream.getAudioTracks().length
      ? 'microphone'
      : withVideo && !stream.getVideoTracks().length && 'camera';
    if (lacks) {
      release(stream);
      throw refused(lacks);
    }
    await askForHeadset();
    return stream;
  },
  release,
  createPeer: (iceServers) => new Rtc.RTCPeerConnection({ iceServers }) as unknown as RTCPeerConnection,
  routeSound(media) {
    InCallManager.start({ media });
    return () => InCallManager.stop();
  },
  Video: ({ stream, isSelfView = false }) => (
    <Rtc.RTCView
      streamURL={own(stream).toURL()}
      objectFit="cover"
      mirror={isSelfView}
      zOrder={isSelfView ? 1 : 0}
      style={StyleSheet.absoluteFill}
    />
  ),
  // The library plays what it receives by itself.
  Sound: () => null,
};
