import { render } from '@testing-library/react-native';
import { useEffect } from 'react';

import { focusScreen, FocusableScreen } from '@test/focus';

import { useOwnsSharedState } from './useOwnsSharedState';

const log: string[] = [];
const takeLog = () => log.splice(0);

function Page({ name }: { name: string }) {
  const ownsData = useOwnsSharedState('data');
  useEffect(() => {
    if (!ownsData) return undefined;
    log.push(`${name} loads`);
    return () => void log.push(`${name} clears`);
  }, [name, ownsData]);
  return null;
}

const open = (...names: string[]) => (
  <>
    {names.map((name) => (
      <FocusableScreen key={name} name={name}>
        <Page name={name} />
      </FocusableScreen>
    ))}
  </>
);

test('the data are cleared for the screen that is focused next, and not by one that closes later', () => {
  focusScreen('lower');
  const { rerender } = render(open('lower'));
  expect(takeLog()).toEqual(['lower loads']);
  rerender(open('lower', 'upper'));
  expect(takeLog()).toEqual([]);
  focusScreen('upper');
  expect(takeLog()).toEqual(['lower clears', 'upper loads']);

  focusScreen('lower');
  expect(takeLog()).toEqual(['upper clears', 'lower loads']);
  rerender(open('lower'));
  expect(takeLog()).toEqual([]);
  rerender(open());
  expect(takeLog()).toEqual(['lower clears']);
});

test('a covered screen loads the data for a screen above that only reads them', () => {
  focusScreen('form');
  render(open('covered'));
  expect(takeLog()).toEqual(['covered loads']);
});
