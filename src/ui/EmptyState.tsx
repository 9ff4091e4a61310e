import { CenteredState, type CenteredStateProps } from './CenteredState';

export type EmptyStateProps = Omit<CenteredStateProps, 'message'> & { description?: string };

/** An empty list, in the middle of the room that its rows would take. */
export const EmptyState = ({ description, fill = true, ...state }: EmptyStateProps) => (
  <CenteredState {...state} message={description} fill={fill} />
);
