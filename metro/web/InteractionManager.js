// The original imports all of React Native to get this one module.
export { default as InteractionManager } from 'react-native-web/dist/exports/InteractionManager';
