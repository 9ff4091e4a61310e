import type * as native from './callMedia';

const playing = (stream: MediaStream) => (element: HTMLMediaElement | null) => {
  if (element && element.srcObject !== stream) element.srcObject = stream;
};

const FILL = { position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: 'cover' } as const;

const browser: native.MediaStack = {
  capture: (withVideo) =>
    navigator.mediaDevices.getUserMedia({ audio: true, video: withVideo && { facingMode: 'user' } }),
  release: (stream) => stream.getTracks().forEach((track) => track.stop()),
  createPeer: (iceServers) => new RTCPeerConnection({ iceServers }),
  routeSound: () => () => {},
  Video: ({ stream, isSelfView }) => (
    <video
      ref={playing(stream)}
      aria-label={isSelfView ? 'Your video' : "The patient's video"}
      autoPlay
      playsInline
      muted
      style={{ ...FILL, transform: isSelfView ? 'scaleX(-1)' : undefined }}
    />
  ),
  Sound: ({ stream }) => <audio ref={playing(stream)} autoPlay />,
};

/** A page that isn't served securely has no devices. */
export const findMediaStack: typeof native.findMediaStack = async () =>
  typeof RTCPeerConnection === 'function' && navigator.mediaDevices ? browser : undefined;
