/*
 * Renders several overlay layers at once and checks how they are stacked, what a screen reader can
 * reach, and which route their content sees. The first two tests change the set of open layers
 * with `rerender` and compare the texts from the lowest layer to the uppermost.
 */
import { NavigationRouteContext, useRoute } from '@react-navigation/native';
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { OverlayLayer } from './OverlayLayer';
import type { OverlayName } from './overlayOrder';

const texts = () =>
  screen.queryAllByText(/./, { includeHiddenElements: true }).map((text) => text.props.children);
const readable = () => screen.queryAllByText(/./).map((text) => text.props.children);

type Opened = { name: string; layer: OverlayName; openCount?: number; isModal?: boolean };

/**
 * The name is the React key, so a layer keeps its id across `rerender` and is updated in place.
 */
const app = (opened: Opened[]) => (
  <>
    <Text>화면</Text>
    {opened.map(({ name, ...props }) => (
      <OverlayLayer key={name} {...props}>
        <Text>{name}</Text>
      </OverlayLayer>
    ))}
  </>
);

const notice = { name: '알림', layer: 'toast' } as const;
const sheet = { name: '시트', layer: 'sheet', isModal: true } as const;
const picker = { name: '선택', layer: 'sheet', isModal: true } as const;
const question = { name: '질문', layer: 'dialog', isModal: true } as const;
const loading = { name: '로딩', layer: 'loading', isModal: true } as const;

test('a new sheet or toast covers the older ones, but no dialog and no loading overlay', () => {
  // The toast is in the list before the sheets open, so they land above it on the same level.
  render(app([loading, notice]));
  screen.rerender(app([loading, notice, question, sheet, picker]));
  expect(texts()).toEqual(['화면', '알림', '시트', '선택', '질문', '로딩']);
  // `openCount` goes from undefined to 2, which moves the toast above both sheets but not above
  // the dialog's higher level.
  screen.rerender(app([loading, { ...notice, openCount: 2 }, question, sheet, picker]));
  expect(texts()).toEqual(['화면', '시트', '선택', '알림', '질문', '로딩']);
});

test('screen readers can reach only the uppermost modal layer, and toasts', () => {
  render(app([notice]));
  // The dialog is the top modal at index 2. That hides the screen and the sheet at index 1, but
  // not the toast.
  screen.rerender(app([notice, sheet, question]));
  expect(readable()).toEqual(['알림', '질문']);
  screen.rerender(app([notice, sheet]));
  expect(readable()).toEqual(['알림', '시트']);
  screen.rerender(app([notice]));
  expect(readable()).toEqual(['화면', '알림']);
});

test('the content of a layer has access to the route of its screen', () => {
  const RouteName = () => <Text>{useRoute().name}</Text>;
  render(
    <NavigationRouteContext value={{ key: 'a', name: 'CarDetail' }}>
      <OverlayLayer layer="sheet">
        <RouteName />
      </OverlayLayer>
    </NavigationRouteContext>,
  );
  expect(texts()).toEqual(['CarDetail']);
});
