import { fireEvent, screen } from '@testing-library/react-native';

import BestShotWriteScreen from '@/community-write/bestShot/BestShotWriteScreen';
import CommunityWriteScreen from '@/community-write/screen/CommunityWriteScreen';
import { navigationRef } from '@/core/navigation/navigation';
import { PopupView } from '@/ui/overlays/Popup';
import { ToastView } from '@/ui/overlays/Toast';

import { renderStack } from './renderStack';

// The editor needs the size of a photo to show it. In tests, React Native's `Image.getSize` never calls back, so return
// a fixed size.
jest.mock('@/platform/picture', () => ({
  ...jest.requireActual('@/platform/picture'),
  readPictureSize: async () => [400, 300],
}));

const overlays = (
  <>
    <ToastView />
    <PopupView />
  </>
);

export const openEditor = (params?: object) =>
  renderStack('CommunityWrite', CommunityWriteScreen, params, { overlays });

export const openBestShot = () => renderStack('BestShotWrite', BestShotWriteScreen, undefined, { overlays });

export const see = (text: string | RegExp) => screen.findByText(text);

export const tap = async (name: string | RegExp) =>
  fireEvent.press(await screen.findByRole('button', { name }));

export const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

/** Returns the texts of all inputs with this label. */
export const getInputValues = (label: string) =>
  screen.getAllByLabelText(label).flatMap(({ props }) => props.value ?? []);

/** Returns the names of the open routes in the root stack, the lowest first. */
export const getOpenScreens = () => navigationRef.getRootState()!.routes.map(({ name }) => name);
