/** The academy tells its failures inside the screen, where they stay until they are dealt with. */
import { TRAINING_DISCLAIMER } from '@/core/rules/training/academy';
import { Caption } from '@/ui/Caption';
import { CenteredState } from '@/ui/CenteredState';
import { Notice } from '@/ui/Notice';

export interface Problem {
  message: string;
  /** Left out where trying again at once can't help. */
  onRetry?: () => void;
}

export const TrainingError = ({ title, message, onRetry }: Required<Problem> & { title: string }) => (
  <CenteredState variant="error" title={title} message={message} actionLabel="Retry" onAction={onRetry} />
);

export const InlineError = ({ message, onRetry }: Problem) => (
  <Notice tone="danger" text={message} button={onRetry && { label: 'Retry', onPress: onRetry }} />
);

export const TrainingDisclaimer = ({ text = TRAINING_DISCLAIMER }: { text?: string }) => <Caption text={text} />;
