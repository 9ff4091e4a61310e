/** What a person has to do before the platform answers anything else: sign its agreement, or prove who they are twice. */
import { contractRequiredEmitter, Emitter, mfaRequiredEmitter } from './emitters';

const ALWAYS_OPEN = ['/auth/', '/contracts/', '/practitioners/me', '/health'];
const OPEN_BEFORE_AGREEMENT = [
  '/practice/me',
  '/practice/onboarding',
  '/practice/agreement',
  '/practice/slug-available',
];
const PASSKEYS = /\/passkeys(?:[/?]|$)/;

/** A refusal closes a gate, and only its screen opens it again. Meanwhile whatever doesn't lead through it waits. */
export class AccessGates {
  private contractGateLatched = false;
  /** What the server asked for when it closed the gate: a second factor, or the second step of this sign-in. */
  private mfaGateCode?: string;
  private readonly gateCleared = new Emitter<[]>();

  isContractGateLatched = () => this.contractGateLatched;
  isMfaGateLatched = () => this.mfaGateCode !== undefined;
  getMfaGateCode = () => this.mfaGateCode;
  isGateLatched = () => this.isContractGateLatched() || this.isMfaGateLatched();
  isContractExcluded = (path: string) => [...ALWAYS_OPEN, ...OPEN_BEFORE_AGREEMENT].some((part) => path.includes(part));
  isMfaExcluded = (path: string) =>
    [...ALWAYS_OPEN, '/mfa/'].some((part) => path.includes(part)) || PASSKEYS.test(path);

  clearContractGate(): void {
    const latched = this.contractGateLatched;
    this.contractGateLatched = false;
    if (latched) this.notifyGateCleared();
  }

  clearMfaGate(): void {
    const latched = this.isMfaGateLatched();
    this.mfaGateCode = undefined;
    if (latched) this.notifyGateCleared();
  }

  onGateCleared = (listener: () => void) => this.gateCleared.on(listener);
  notifyGateCleared = () => this.gateCleared.emit();

  protected isHeld(path: string): boolean {
    return (
      (this.contractGateLatched && !this.isContractExcluded(path)) ||
      (this.isMfaGateLatched() && !this.isMfaExcluded(path))
    );
  }

  /** Closes the gate that a refusal names, and tells the app once. Yields whether it stands before this path. */
  protected closeGate(path: string, code: string | undefined, message: string): boolean {
    if (code === 'CONTRACT_REQUIRED' && !this.isContractExcluded(path)) {
      const isNews = !this.contractGateLatched;
      this.contractGateLatched = true;
      if (isNews) contractRequiredEmitter.emit(message);
      return true;
    }
    if ((code === 'MFA_ENROLLMENT_REQUIRED' || code === 'MFA_REQUIRED') && !this.isMfaExcluded(path)) {
      const isNews = !this.isMfaGateLatched();
      this.mfaGateCode ??= code;
      if (isNews) mfaRequiredEmitter.emit(code, message);
      return true;
    }
    return false;
  }
}
