import { HomePage } from "./HomePage";

export const HomeScreen = () => <HomePage onMenu={() => {}} />;
