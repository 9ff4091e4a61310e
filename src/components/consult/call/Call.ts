import { createStore, type StoreApi } from 'zustand';

import { accountApi } from '@/core/api/endpoints/account';
import { consultationCallApi, videoApi } from '@/core/api/endpoints/video';
import { getErrorMessage } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { within } from '@/core/base/within';
import { wordOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';
import { findMediaStack, type MediaStack } from '@/platform/callMedia';
import { isFirebaseConfigured } from '@/platform/realtimeSettings';
import { haptic } from '@/ui/haptic';
import { toast } from '@/ui/toast';

import { type CallMode, CallRoom, ignore, type Party } from './CallRoom';
import { callAtFirst, type CallState } from './callState';
import { NetworkWatch } from './NetworkWatch';

const NOT_CONFIGURED =
  'Video calling is not configured for this build. Set the EXPO_PUBLIC_FIREBASE_* build settings to enable video.';
const NOT_STARTED = 'Could not start the call';
const DEFAULT_ICE_SERVERS = [{ urls: 'stun:stun.l.google.com:19302' }];
const REALTIME_LIMIT_MS = 30_000;
const STATISTICS_INTERVAL_MS = 5000;
/** Most lost connections come back by themselves. */
const OFFER_AGAIN_AFTER_MS = 5000;
const LOST_AFTER_MS = 30_000;

/** Two at once would let one patient hear the other's consultation. */
let underWay: Call | undefined;

/** The doctor's side of one call, from the first request until camera and microphone are given back. */
export class Call {
  readonly store: StoreApi<CallState>;
  private life = new AbortController();
  /** What the start-up has taken, the last first. */
  private readonly toGiveBack: (() => void)[] = [];
  private roomId?: string;
  private room?: CallRoom;
  private peer?: RTCPeerConnection;
  private isSwitching = false;
  private offerAgain = () => {};
  private timers: ReturnType<typeof setTimeout>[] = [];
  /** A room whose call was given up: another one follows. */
  private formerRoomId?: string;

  constructor(
    private readonly consultationId: string,
    private readonly startAudio: boolean,
    private readonly me: Party,
  ) {
    this.store = createStore(() => callAtFirst(startAudio));
  }

  /** What it gives tears the call down, and tells nobody: the room stays open for coming back. */
  start(): () => void {
    if (underWay !== this) underWay?.end();
    underWay = this;
    this.life = new AbortController();
    const { signal } = this.life;
    this.startUp(signal).catch((failure: unknown) => {
      if (signal.aborted) return;
      this.set({ phase: 'error', error: getErrorMessage(failure, NOT_STARTED) });
      this.tearDown();
    });
    return () => this.tearDown();
  }

  end = (): void => {
    haptic.medium();
    this.set({ phase: 'ended' });
    const { roomId } = this;
    if (roomId) videoApi.endRoom(roomId).catch(() => videoApi.leaveRoom(roomId).catch(ignore));
    this.tearDown();
  };

  /** The connection is lost for good: the room is closed, and the patient called anew. */
  callAgain = (): void => {
    const { isMicOn, isCameraOn, isAudioOnly } = this.state;
    this.formerRoomId = this.roomId;
    this.tearDown();
    // Who was neither seen nor heard isn't all at once.
    this.store.setState({ ...callAtFirst(this.startAudio), isMicOn, isCameraOn: isCameraOn && !isAudioOnly });
    this.start();
  };

  /** Camera and microphone are off while another screen lies on top, and come back as they were. */
  cover = (isCovered: boolean): void => {
    this.set({ isCovered });
    this.obeyControls();
  };

  toggleMic = (): void => this.control({ isMicOn: !this.state.isMicOn });

  toggleCam = (): void => this.control({ isCameraOn: !this.state.isCameraOn });

  flipCam = (): void => {
    for (const track of this.state.localStream?.getVideoTracks() ?? []) {
      // The track knows which way it faces: a camera that is switched off refuses to turn.
      const facingMode = track.getSettings().facingMode === 'environment' ? 'user' : 'environment';
      track.applyConstraints({ facingMode }).catch(ignore);
    }
    haptic.select();
  };

  dismissPrompt = (): void => this.set({ prompt: 'dismissed' });

  switchToAudio = (): void => {
    if (this.state.prompt === 'raised') this.set({ prompt: 'down' });
    if (this.state.isAudioOnly) return;
    this.control({ isAudioOnly: true });
    this.announce('audio');
  };

  switchToVideo = async (): Promise<void> => {
    if (this.isSwitching) return;
    const { signal } = this.life;
    this.isSwitching = true;
    try {
      await this.captureAgain(signal);
      if (signal.aborted) return;
      this.control({ isAudioOnly: false, isCameraOn: true });
      this.announce('video');
    } catch (failure) {
      if (!signal.aborted) toast.error(getErrorMessage(failure, 'Could not start the camera'));
    } finally {
      this.isSwitching = false;
    }
  };

  private async startUp(signal: AbortSignal): Promise<void> {
    /** A call that was ended or left takes no further step. */
    const step = async <Result>(work: Promise<Result>): Promise<Result> => {
      const result = await work;
      if (signal.aborted) throw new Error('The call is over');
      return result;
    };
    if (!isFirebaseConfigured()) throw new Error(NOT_CONFIGURED);
    const { formerRoomId } = this;
    if (formerRoomId) await step(videoApi.endRoom(formerRoomId).catch(ignore));
    this.formerRoomId = undefined;

    const [grant, realtime, media] = await step(
      Promise.all([accountApi.firebaseToken(), import('@/platform/realtimeClient'), findMediaStack()]),
    );
    await step(inTime(realtime.ensureFirebaseSignIn(wordOf(fieldsOf(grant).token), this.me.id)));

    const opening = consultationCallApi.ensureRoom(this.consultationId, this.startAudio ? 'audio' : 'video');
    const [servers, opened] = (await step(Promise.all([videoApi.iceServers(), opening]))).map(fieldsOf);
    const roomId = firstStr(opened?.roomId);
    if (!roomId) throw new Error('No call room available yet');
    this.roomId = roomId;
    const room = (this.room = new CallRoom(realtime, roomId, this.me));
    this.toGiveBack.unshift(() => room.leave());
    await step(videoApi.joinRoom(roomId).catch(ignore));
    await step(inTime(room.enter()));

    const isAudioCall = this.startAudio || opened?.callMode === 'audio';
    if (isAudioCall) {
      this.set({ isModeLocked: true, isAudioOnly: true, isCameraOn: false });
      room.announce('audio');
    }
    room.onMode(({ isAudioOnly, name }) =>
      this.set({ isRemoteAudioOnly: isAudioOnly, remoteName: isAudioOnly ? name : this.state.remoteName }),
    );

    if (!media) {
      this.set({ phase: 'waiting', isAudioOnly: true, isModeLocked: true });
      return room.onCompany((name) => this.set({ phase: 'connected', remoteName: name ?? this.state.remoteName }));
    }
    const localStream = await media.capture(!isAudioCall);
    if (signal.aborted) return media.release(localStream);
    this.set({ media, localStream, phase: 'waiting' });
    this.toGiveBack.unshift(() => this.state.localStream && media.release(this.state.localStream));
    this.toGiveBack.unshift(media.routeSound(isAudioCall ? 'audio' : 'video'));
    // The doctor may have muted the call while it started.
    this.obeyControls();

    const iceServers = Array.isArray(servers?.iceServers) ? servers.iceServers : DEFAULT_ICE_SERVERS;
    const peer = this.connect(media, iceServers, localStream);
    // After a loss the answer alone connects nothing yet: the peer tells when it has.
    const onAnswered = () => signal.aborted || this.state.phase === 'reconnecting' || this.set({ phase: 'connected' });
    this.offerAgain = room.negotiate(peer, onAnswered);
    this.watchNetwork(peer);
  }

  private connect(media: MediaStack, iceServers: RTCIceServer[], localStream: MediaStream): RTCPeerConnection {
    const { signal } = this.life;
    const peer = (this.peer = media.createPeer(iceServers));
    this.toGiveBack.unshift(() => peer.close());
    for (const track of localStream.getTracks()) peer.addTrack(track, localStream);
    peer.ontrack = ({ streams: [remoteStream] }) => remoteStream && !signal.aborted && this.set({ remoteStream });
    peer.onconnectionstatechange = () => {
      const { connectionState } = peer;
      if (signal.aborted) return;
      if (connectionState === 'connected') {
        this.stopWaiting();
        this.set({ phase: 'connected', isLost: false });
      }
      if (connectionState === 'disconnected' || connectionState === 'failed') this.set({ phase: 'reconnecting' });
      if (connectionState === 'disconnected') this.reconnect(OFFER_AGAIN_AFTER_MS);
      if (connectionState === 'failed') {
        attempt(() => peer.restartIce());
        this.reconnect(0);
      }
    };
    this.toGiveBack.unshift(() => this.stopWaiting());
    return peer;
  }

  /** A new path is taken only with a new offer, which the other side has to answer. */
  private reconnect(afterMs: number): void {
    this.stopWaiting();
    this.set({ isLost: false });
    this.timers = [
      setTimeout(() => this.offerAgain(), afterMs),
      setTimeout(() => this.set({ isLost: true }), afterMs + LOST_AFTER_MS),
    ];
  }

  private stopWaiting(): void {
    this.timers.splice(0).forEach(clearTimeout);
  }

  private watchNetwork(peer: RTCPeerConnection): void {
    const watch = new NetworkWatch();
    const read = async () => {
      const report: unknown[] = [];
      (await peer.getStats()).forEach((entry) => report.push(entry));
      const { quality, isTooPoorForVideo } = watch.judge(report);
      const { prompt, isAudioOnly } = this.state;
      this.set({ quality, prompt: isTooPoorForVideo && prompt === 'down' && !isAudioOnly ? 'raised' : prompt });
    };
    const timer = setInterval(() => read().catch(ignore), STATISTICS_INTERVAL_MS);
    this.toGiveBack.unshift(() => clearInterval(timer));
  }

  /** A camera that was stopped can't be started again. The new tracks take the old ones' places, without a new offer. */
  private async captureAgain(signal: AbortSignal): Promise<void> {
    const { peer } = this;
    const { media, localStream: former } = this.state;
    if (!media || !peer || !former) return;
    const localStream = await media.capture(true);
    if (signal.aborted) return media.release(localStream);
    this.set({ localStream, isAudioOnly: false });
    // A doctor who is muted isn't heard for a moment either.
    this.obeyControls();
    const replace = async (track: MediaStreamTrack) => {
      const sender = peer.getSenders().find((one) => one.track?.kind === track.kind);
      await (sender ? sender.replaceTrack(track) : peer.addTrack(track, localStream));
    };
    await Promise.allSettled(localStream.getTracks().map(replace));
    media.release(former);
  }

  private control(change: Partial<CallState>): void {
    this.set(change);
    this.obeyControls();
    haptic.select();
  }

  private obeyControls(): void {
    const { localStream, isMicOn, isCameraOn, isCovered, isAudioOnly } = this.state;
    for (const track of localStream?.getAudioTracks() ?? []) track.enabled = isMicOn && !isCovered;
    for (const track of localStream?.getVideoTracks() ?? []) {
      if (isAudioOnly) track.stop();
      else track.enabled = isCameraOn && !isCovered;
    }
  }

  private announce(mode: CallMode): void {
    if (this.roomId) videoApi.switchMode(this.roomId, { mode, userId: this.me.id }).catch(ignore);
    this.room?.announce(mode);
  }

  private tearDown(): void {
    if (underWay === this) underWay = undefined;
    this.life.abort();
    this.toGiveBack.splice(0).forEach(attempt);
    this.set({ localStream: undefined, remoteStream: undefined });
  }

  private get state(): CallState {
    return this.store.getState();
  }

  private set(change: Partial<CallState>): void {
    this.store.setState(change);
  }
}

function attempt(work: () => void): void {
  try {
    work();
  } catch {
    // What is already closed needs no closing, and must not keep the rest open.
  }
}

/** A realtime database that is out of reach never says so. */
const inTime = (work: Promise<void>): Promise<void> => within(REALTIME_LIMIT_MS, work, () => new Error(NOT_STARTED));
