/*
 * Checks two separate readings of a phone number: a strict one for what a user types, with an
 * error to show, and a lenient one that finds something to dial in a free-text field.
 */
import { dialLink, validatePhone } from './phone';

const NIGERIAN = expect.stringContaining('valid Nigerian mobile number');

const SHORT = expect.stringContaining('too short');

const LONG = expect.stringContaining('too long');

// The same digits differ by prefix: 6031234567 is taken as international, but behind +234 it must
// be a Nigerian mobile number. Six digits are too few, seven pass and sixteen are too many.
test.each([
  ['0803 123-4567', '+2348031234567', undefined],
  ['8031234567', '+2348031234567', undefined],
  ['234 (803) 123.4567', '+2348031234567', undefined],
  ['6031234567', '+6031234567', undefined],
  ['+234 603 123 4567', '+2346031234567', NIGERIAN],
  ['+23480312345', '+23480312345', NIGERIAN],
  ['00234 803 123 4567', '+2348031234567', undefined],
  ['0044 20 7946 0000', '+442079460000', NIGERIAN],
  ['+1 23456', '+123456', SHORT],
  ['+1 234567', '+1234567', undefined],
  ['+1234567890123456', '+1234567890123456', LONG],
  [' (-) ', '', 'Phone number is required'],
  ['+', '', 'Phone number is required'],
])('the phone number "%s" is %s', (typed, normalized, error) => {
  expect(validatePhone(typed)).toEqual({ normalized, valid: !error, ...(error && { error }) });
});

// Where a field holds several numbers, the first is dialled. A zero after the country code is
// dropped, with or without brackets, and a field without digits leaves a bare 'tel:'.
test.each([
  ['0803 123 4567', '08031234567'],
  ['+234 (803) 123-4567', '+2348031234567'],
  ['+234 (0) 803 123 4567', '+2348031234567'],
  ['+2340803 123 4567', '+2348031234567'],
  ['+44 (0)20 7946 0000', '+442079460000'],
  ['0803 123 4567 / 0805 765 4321', '08031234567'],
  ['0803 123 4567 - 0805 765 4321', '08031234567'],
  ['+2348031234567+2348057654321', '+2348031234567'],
  ['Wife: 08031234567, 112', '08031234567'],
  ['0803/123 4567', '08031234567'],
  ['112 / 199', '112'],
  ['#31#0803 123 4567', '08031234567'],
  ['none', ''],
])('the field "%s" dials %s', (phone, number) => expect(dialLink(phone)).toBe(`tel:${number}`));
