import { createStore } from 'zustand';

import { ddxApi } from '@/core/api/endpoints/consultations';
import { isRecord } from '@/core/base/readers';
import { keepSame } from '@/core/data/keepSame';
import { toast } from '@/ui/toast';

import { type DdxResult, readDdx } from './ddx';
import { mergeComputedDdx } from './mergeComputedDdx';

const CHAT_PAUSE_MS = 2000;

/** Keeps the AI's advice on one consultation fresh. It is advice: nothing waits for it, and no failure is told. */
export class Differential {
  readonly store = createStore<{ ddx?: DdxResult }>(() => ({}));
  private isWatched = false;
  private turn = 0;
  private loads = 0;
  private isWorkedOut = false;
  private lastTop?: string;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly consultationId: string,
    /** Its news are for nobody who has gone on to another patient. */
    private readonly isInFront = () => true,
  ) {}

  /** Until what it gives is called; from then on it asks and says nothing. */
  watch(): () => void {
    this.isWatched = true;
    return () => {
      this.isWatched = false;
      clearTimeout(this.timer);
    };
  }

  /** Reads it, and has it worked out once where there is none yet. */
  async load(): Promise<void> {
    const turn = ++this.turn;
    const load = ++this.loads;
    const answer = await ddxApi.get(this.consultationId).catch(() => FAILED);
    if (!this.isWatched || load !== this.loads) return;
    if (answer !== FAILED && turn === this.turn) this.hold(answer);
    if (!this.isWorkedOut && (answer === FAILED || (isRecord(answer) && readDdx(answer).isEmpty))) {
      const computed = await ddxApi.compute(this.consultationId, 'initial_open').catch(() => null);
      this.isWorkedOut ||= computed !== null;
      if (load === this.loads) this.hold(computed);
    }
  }

  /** A later trigger takes the place of one that still waits, so a burst of messages costs one request. */
  scheduleDdxRefresh = (trigger: 'poll_interval' | 'chat_activity' | 'diagnosis_saved'): void => {
    clearTimeout(this.timer);
    if (!this.isWatched) return;
    const refresh = () => this.refresh(trigger === 'poll_interval');
    this.timer = setTimeout(refresh, trigger === 'chat_activity' ? CHAT_PAUSE_MS : 0);
  };

  afterDiagnosis(): void {
    ddxApi.compute(this.consultationId).then(
      (answer) => this.hold(answer),
      () => this.scheduleDdxRefresh('diagnosis_saved'),
    );
  }

  afterTranscript(): void {
    ddxApi.compute(this.consultationId, 'transcription').then(
      (answer) => answer && this.hold(mergeComputedDdx(this.store.getState().ddx?.raw, answer)),
      () => {},
    );
    void this.refresh(false);
  }

  private async refresh(isSilent: boolean): Promise<void> {
    const turn = ++this.turn;
    const answer = await ddxApi.get(this.consultationId).catch(() => null);
    if (!this.isWatched || turn !== this.turn) return;
    const top = this.hold(answer)?.differentials[0]?.diagnosis;
    const isNews = top && this.lastTop && top !== this.lastTop;
    if (isNews && !isSilent && this.isInFront()) toast.info(`Updated Differential: ${top}`);
    this.lastTop = top ?? this.lastTop;
  }

  private hold(answer: unknown): DdxResult | undefined {
    if (!isRecord(answer)) return undefined;
    const ddx = keepSame(this.store.getState().ddx, readDdx(answer));
    this.store.setState({ ddx });
    return ddx;
  }
}

const FAILED = Symbol('failed');
