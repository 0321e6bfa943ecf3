import { useState } from 'react';
import { esCorreoValido } from '../../../reglas/accesos/campos.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { tocarSesion, useSesion } from '../../../state/sesion/sesionDeAcceso.ts';
import { useAlAbrir } from '../../piezas/comunes/useAlAbrir.ts';
import { Campo } from '../../piezas/controles/Campo.tsx';
import { VentanaDeCuenta } from './VentanaDeCuenta.tsx';

export function CambiarMiCorreo({ open, onClose }: { open: boolean; onClose: () => void }) {
  const sesion = useSesion();
  const toast = useStore((t) => t.toast);
  const [correo, setCorreo] = useState('');
  const [error, setError] = useState('');
  const [ocupado, setOcupado] = useState(false);
  useAlAbrir(open, () => {
    setCorreo(sesion?.acceso.correo ?? '');
    setError('');
  });

  const guardar = async () => {
    const problema =
      (!sesion?.token && 'Entraste sin internet. Para guardar tu correo hace falta conexión.') ||
      (!esCorreoValido(correo) && 'Ese correo no es una dirección válida.');
    setError(problema || '');
    if (problema) return;
    setOcupado(true);
    const respuesta = await llamarAcceso('cambiarCorreo', { sesion: sesion?.token, correo });
    setOcupado(false);
    if (!respuesta.ok) {
      setError(respuesta.motivo);
      return;
    }
    tocarSesion({ acceso: { correo: respuesta.correo } });
    toast('Correo guardado: con él podrás recuperar tu contraseña.');
    onClose();
  };

  return (
    <VentanaDeCuenta
      open={open}
      onClose={onClose}
      titulo="Mi correo"
      sub="Si un día olvidas tu contraseña, te mandamos a este correo un código para entrar."
      boton="Guardar correo"
      ocupado={ocupado}
      error={error}
      alGuardar={guardar}
    >
      <Campo label="Correo">
        <input
          className="input"
          type="email"
          placeholder="tu.nombre@ejemplo.com"
          spellCheck={false}
          value={correo}
          onChange={({ target }) => setCorreo(target.value)}
        />
      </Campo>
    </VentanaDeCuenta>
  );
}
