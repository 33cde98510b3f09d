import './ui/base.css'
import { createRoot } from 'react-dom/client'

createRoot(document.getElementById('root') as HTMLElement).render(<p className="p-8 text-muted">VexoKX</p>)
