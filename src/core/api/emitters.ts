type Handler<Payload extends unknown[]> = (...payload: Payload) => void;

/** Tells its handlers in the order in which they came; one that fails doesn't keep the others from hearing. */
export class Emitter<Payload extends unknown[]> {
  private readonly handlers = new Set<Handler<Payload>>();

  on(handler: Handler<Payload>): () => void {
    this.handlers.add(handler);
    return () => void this.handlers.delete(handler);
  }

  emit(...payload: Payload): void {
    for (const handler of [...this.handlers]) {
      try {
        handler(...payload);
      } catch {
        // whoever tells isn't answerable for whoever listens
      }
    }
  }

  clear(): void {
    this.handlers.clear();
  }
}

export const authFailureEmitter = new Emitter<[reason: string]>();
export const contractRequiredEmitter = new Emitter<[message: string]>();
export const mfaRequiredEmitter = new Emitter<[code: string, message: string]>();
export const doctorJoinedEmitter = new Emitter<[payload: unknown]>();
