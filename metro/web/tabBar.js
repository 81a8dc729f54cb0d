/** The app renders a tab bar of its own. The navigator still asks how high its built-in one would be. */
export const getTabBarHeight = () => 0;
