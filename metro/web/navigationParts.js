import { leftOut } from './leftOut';

export const Badge = leftOut('Badge');
export const BottomTabBar = leftOut('BottomTabBar');
export const Button = leftOut('Button');
export const Header = leftOut('Header');
export const HeaderBackButton = leftOut('HeaderBackButton');
export const HeaderBackground = leftOut('HeaderBackground');
export const HeaderButton = leftOut('HeaderButton');
export const HeaderTitle = leftOut('HeaderTitle');
export const Label = leftOut('Label');
export const MissingIcon = leftOut('MissingIcon');
export const PlatformPressable = leftOut('PlatformPressable');

/** The app renders a tab bar of its own. The navigator still asks how high its built-in one would be. */
export const getTabBarHeight = () => 0;
