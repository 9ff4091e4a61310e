export const WEEK_DAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'] as const;

export type WeekDay = (typeof WEEK_DAYS)[number];

export const byDay = <Value>(valueOn: (day: WeekDay) => Value): Record<WeekDay, Value> => ({
  monday: valueOn('monday'),
  tuesday: valueOn('tuesday'),
  wednesday: valueOn('wednesday'),
  thursday: valueOn('thursday'),
  friday: valueOn('friday'),
  saturday: valueOn('saturday'),
  sunday: valueOn('sunday'),
});
