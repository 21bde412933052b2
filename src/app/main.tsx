// Start-up of the page.
import { createRoot } from "react-dom/client";
import { App } from "./App";
import "./theme.css";

const root = document.getElementById("root");
if (!root) throw new Error("Tarvex: the page has no root element");
createRoot(root).render(<App />);
