import { fieldsOf } from '@/core/base/readers';
import { wordOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';
import type * as client from '@/platform/realtimeClient';

type Realtime = Pick<typeof client, 'setValue' | 'pushValue' | 'watchValue'>;
export type CallMode = 'audio' | 'video';

export interface Party {
  id: string;
  name: string;
}

/** Where doctor and patient meet: who is there, in which mode, and what their connections tell each other. */
export class CallRoom {
  private readonly node: string;
  private readonly stops: (() => void)[] = [];

  constructor(
    private readonly realtime: Realtime,
    roomId: string,
    private readonly me: Party,
  ) {
    this.node = `video-rooms/${roomId}`;
  }

  enter(): Promise<void> {
    return this.realtime.setValue(`${this.node}/participants/${this.me.id}`, { ...this.me, joinedAt: Date.now() });
  }

  announce(mode: CallMode): void {
    this.realtime.setValue(`${this.node}/mode`, { userId: this.me.id, mode, name: this.me.name }).catch(ignore);
  }

  /** The other party's changes of mode. */
  onMode(tell: (other: { isAudioOnly: boolean; name: string }) => void): void {
    this.watch('mode', (value) => {
      const { userId, mode, name } = fieldsOf(value);
      if (value && userId !== this.me.id) tell({ isAudioOnly: mode === 'audio', name: firstStr(name) ?? 'Patient' });
    });
  }

  /** Tells, with their name if they gave one, each time that somebody else is found in the room. */
  onCompany(tell: (name?: string) => void): void {
    this.watch('participants', (value) => {
      const other = Object.entries(fieldsOf(value)).find(([id]) => id !== this.me.id);
      if (other) tell(firstStr(fieldsOf(other[1]).name));
    });
  }

  /**
   * Connects the peer to the other party's: the doctor offers, once, and the patient answers. What it gives offers again,
   * for a connection that was lost.
   */
  negotiate(peer: RTCPeerConnection, onAnswered: () => void): () => void {
    let hasCompany = false;
    let isOffered = false;
    let isAgain = false;
    let answer: 'awaited' | 'applying' | 'applied' = 'awaited';
    let handled: Set<string> | undefined;
    const early: RTCIceCandidateInit[] = [];

    const offer = async () => {
      // Not before it is known what earlier calls have left in the room, or their answer would be taken for this one's.
      if (isOffered || !hasCompany || !handled) return;
      isOffered = true;
      try {
        const { type, sdp } = await peer.createOffer(isAgain ? { iceRestart: true } : undefined);
        await peer.setLocalDescription({ type, sdp });
        await this.send('offer', { type, sdp });
      } catch {
        isOffered = false;
      }
    };
    const addCandidate = (candidate: RTCIceCandidateInit) => peer.addIceCandidate(candidate).catch(ignore);
    const applyAnswer = async (sdp: string) => {
      answer = 'applying';
      try {
        await peer.setRemoteDescription({ type: 'answer', sdp });
      } catch {
        answer = 'awaited';
        return;
      }
      answer = 'applied';
      onAnswered();
      early.splice(0).forEach(addCandidate);
    };
    const handle = (message: unknown) => {
      const { type, senderId, data } = fieldsOf(message);
      if (senderId === this.me.id) return;
      if (type === 'answer' && answer === 'awaited') void applyAnswer(wordOf(fieldsOf(data).sdp));
      if (type !== 'ice-candidate') return;
      if (answer === 'applied') void addCandidate(fieldsOf(data));
      else early.push(fieldsOf(data));
    };

    peer.onicecandidate = ({ candidate }) => {
      // The database refuses a field that is undefined.
      if (candidate) this.send('ice-candidate', JSON.parse(JSON.stringify(candidate))).catch(ignore);
    };
    this.onCompany(() => {
      hasCompany = true;
      void offer();
    });
    this.watch('signaling', (value) => {
      const messages = fieldsOf(value);
      const keys = Object.keys(messages).sort();
      if (!handled) {
        handled = new Set(keys);
        return void offer();
      }
      // By what was seen, not by order: each device makes its keys from its own clock.
      for (const key of keys) {
        if (handled.has(key)) continue;
        handled.add(key);
        handle(messages[key]);
      }
    });
    return () => {
      isAgain = true;
      isOffered = false;
      answer = 'awaited';
      void offer();
    };
  }

  /** Stops listening. What was written stays: the server clears a room. */
  leave(): void {
    for (const stop of this.stops.splice(0)) stop();
  }

  private send(type: 'offer' | 'ice-candidate', data: object): Promise<void> {
    const message = { type, senderId: this.me.id, data, timestamp: Date.now() };
    return this.realtime.pushValue(`${this.node}/signaling`, message);
  }

  private watch(child: string, tell: (value: unknown) => void): void {
    this.stops.push(this.realtime.watchValue(`${this.node}/${child}`, tell));
  }
}

export const ignore = (): void => {};
