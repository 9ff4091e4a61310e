import { attemptOf, leavesOpen } from '@/core/api/errors';
import type { Attempt } from '@/core/api/unanswered';

/**
 * One of several steps that are sent together: once it was answered, a second press goes on behind it, unless its body has
 * changed since.
 */
export type Once = <Answer>(body: unknown, write: () => Promise<Answer>) => Promise<Answer>;

/**
 * What was sent from one place without an answer: a button, a field, a reading. As long as that `on` which it went by is
 * the same, sending it again is the same write to the server, for a shift. A success from here ends it.
 */
export class Hand {
  /** When the person read that the record behind it could not be checked. */
  warnedAt = -Infinity;
  private lost: Attempt[] = [];
  private isUnanswered = false;
  isSending = false;
  private isLeft = false;
  private readonly answers = new Map<string, unknown>();
  private on?: string;

  /** In the hand of what was measured, an equal write from elsewhere is another reading. */
  constructor(private readonly isMeasured = false) {}

  /** Whether it may have arrived. What its field has seen to arrive is no open try of this button any more, either. */
  get isOpen(): boolean {
    return this.isUnanswered && !(this.lost.length > 0 && this.lost.every((one) => one.isOver()));
  }

  /** Whether what it went by has changed since a try without an answer. */
  hasMovedOn = (on: unknown): boolean => this.isOpen && this.on !== JSON.stringify(on);

  /** Without `on`, what gets no answer is the same for no longer than the client says. */
  async send<Answer>(write: (once: Once) => Promise<Answer>, on?: unknown): Promise<Answer> {
    if (this.hasMovedOn(on)) this.empty();
    this.on = JSON.stringify(on);
    this.isLeft = false;
    this.isSending = true;
    this.lost.forEach((attempt) => (attempt.isNext = this.isMeasured));
    try {
      const answer = await write(this.once);
      this.empty();
      return answer;
    } catch (failure) {
      const attempt = attemptOf(failure);
      if (attempt && !attempt.hand) Object.assign(attempt, { hand: this, isApart: this.isMeasured });
      // A reading is in its own hand, not in that of the button under which the next one is sent. What was typed for a step
      // is in its field's, but ends here too, once the record has moved on.
      const isHeld = attempt?.hand === this || on !== undefined;
      if (attempt && isHeld && !this.lost.includes(attempt)) this.lost.push(attempt);
      if (on !== undefined && !this.isLeft) attempt?.keep();
      // That another text was refused says nothing about one that may have arrived.
      this.lost = this.lost.filter((one) => !one.isOver());
      this.isUnanswered = (leavesOpen(failure) && !attempt?.isApart) || this.lost.length > 0;
      throw failure;
    } finally {
      this.isSending = false;
      this.lost.forEach((attempt) => (attempt.isNext = false));
    }
  }

  private readonly once: Once = async <Answer>(body: unknown, write: () => Promise<Answer>) => {
    const name = JSON.stringify(body);
    if (!this.answers.has(name)) this.answers.set(name, await write());
    // One body goes to one address.
    return this.answers.get(name) as Answer;
  };

  /** It has been seen to arrive, or an equal one would be another by now. */
  empty(): void {
    this.answers.clear();
    this.warnedAt = -Infinity;
    this.isUnanswered = false;
    this.lost.splice(0).forEach((attempt) => attempt.end());
  }

  /** Nobody will send it from here again. Whether it has arrived is still open. */
  letGo(): void {
    this.isLeft = true;
    for (const attempt of this.lost.splice(0)) if (attempt.hand === this) attempt.letGo();
  }
}
